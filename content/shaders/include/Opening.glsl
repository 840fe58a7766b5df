// By how much the X-ray's opening has to grow until it reaches a place so far from its middle. Arms open with the trunk,
// however far they reach out: a solid glove would hang beside bare ribs. `aside` is where that place lies in rest.
float UntilOpen(vec3 offset, float aside) { return length(offset) * mix(1.0, 0.45, smoothstep(0.22, 0.45, abs(aside))); }
