/** Hands the device layer to `device.journey.ts`, which calls it from outside the page. */
import * as audio from "@/platform/audio";
import * as database from "@/platform/database";
import * as files from "@/platform/files";
import * as links from "@/platform/links";
import * as notifications from "@/platform/notifications";
import * as pictures from "@/platform/pictures";
import * as secureStore from "@/platform/secureStore";

export const device = {
  ...audio,
  ...database,
  ...files,
  ...links,
  ...notifications,
  ...pictures,
  ...secureStore,
};

Object.assign(globalThis, { device });
