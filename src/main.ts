// What these set up holds for the libraries too, so it must not wait for its first use.
import "@/platform/view/animation";
import "@/platform/uncaughtErrors";
import { intentionsDatabase } from "@/intentions/database/openRepository";
import { planningDatabase } from "@/planning/storage/planningRepository";
import { loadSharedCodeOnDemand } from "@/platform/sharedCode";
import { openStartAddress } from "@/platform/startAddress";
import { enableMouseScroll } from "@/platform/view/mouseScroll";
import { enableSpaceKey } from "@/platform/view/spaceKey";
import { redirectSystemPath } from "@/shell/redirectSystemPath";

enableMouseScroll();
enableSpaceKey();
openStartAddress((path) => redirectSystemPath({ path, initial: true }));

// They open while the fonts load and the first views are made.
intentionsDatabase.start();
planningDatabase.start();

// Only now: the router reads the address as soon as any of it is loaded.
require("expo-router/entry");
loadSharedCodeOnDemand();
