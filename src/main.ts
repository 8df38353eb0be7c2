// What these set up holds for the libraries too, so it must not wait for its first use.
import "@/platform/view/animation";
import "@/platform/uncaughtErrors";
import { loadSharedCodeOnDemand } from "@/platform/sharedCode";
import { openStartAddress } from "@/platform/startAddress";
import { enableMouseScroll } from "@/platform/view/mouseScroll";
import { enableSpaceKey } from "@/platform/view/spaceKey";
import { redirectSystemPath } from "@/shell/redirectSystemPath";

enableMouseScroll();
enableSpaceKey();
openStartAddress((path) => redirectSystemPath({ path, initial: true }));

// Only now: the router reads the address as soon as any of it is loaded.
require("expo-router/entry");
loadSharedCodeOnDemand();
