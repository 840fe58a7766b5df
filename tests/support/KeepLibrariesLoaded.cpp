// The graphics driver keeps some memory for good. Once it has been unloaded, the leak checker no longer sees the
// driver's pointers to it and reports a leak that isn't ours; so under that checker no library is unloaded.
#ifdef __SANITIZE_ADDRESS__
extern "C" int dlclose(void*) { return 0; }
#endif
