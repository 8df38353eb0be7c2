import { enableMouseScroll } from "@/platform/mouseScroll";
import { loadSharedCodeOnDemand } from "@/platform/sharedCode";
import { openStartAddress } from "@/platform/startAddress";
import { redirectSystemPath } from "@/shell/redirectSystemPath";

enableMouseScroll();
openStartAddress((path) => redirectSystemPath({ path, initial: true }));

// Only now: the router reads the address as soon as any of it is loaded.
require("expo-router/entry");
loadSharedCodeOnDemand();
