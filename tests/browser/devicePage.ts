/** Hands the device layer, and stores that lean on it, to journeys that call them from outside the page. */
import * as cardImages from "@/cards/images/cardImages";
import { createCardsStore } from "@/cards/store/cardsStore";
import * as audio from "@/platform/audio";
import * as database from "@/platform/database";
import * as files from "@/platform/files";
import * as links from "@/platform/links";
import * as notifications from "@/platform/notifications";
import * as pickers from "@/platform/pickers";
import * as pictures from "@/platform/pictures";
import * as secureStore from "@/platform/secureStore";

export const device = {
  ...audio,
  ...cardImages,
  createCardsStore,
  ...database,
  ...files,
  ...links,
  ...notifications,
  ...pickers,
  ...pictures,
  ...secureStore,
};

Object.assign(globalThis, { device });
