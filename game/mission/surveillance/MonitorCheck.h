#pragma once

class MainController;
class XmlElement;
struct MonitorPassElement;

// A part of the level check: complains at the element when no player could ever meet that rule.
void CheckMonitorRule(const XmlElement& element, const MonitorPassElement& rule, const MainController& campaign);
