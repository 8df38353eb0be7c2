/** Starts the stand-in for the servers, and the app against it. */
import { testSettings } from "./testSettings.mjs";
import "./install.mjs";

// Always the same port: what the app has stored names its server.
const PORT = Number(process.env.OSTREL_DEMO_PORT ?? 8787);

const { require } = await import("tsx/cjs/api");
const servers = await require("../tests/servers/standIn.ts", import.meta.url).startStandIn(PORT);
const { origin } = servers;
servers.service(require("../tests/servers/services/guidedContent.ts", import.meta.url).default).publish();
servers.service(require("../tests/servers/services/campaigns.ts", import.meta.url).default).publishAll();
servers.service(require("../tests/servers/services/imageBanners.ts", import.meta.url).default).publishAll();
console.log(`The stand-in for the servers answers at ${origin}.`);

Object.assign(process.env, testSettings, {
  EXPO_PUBLIC_BACKEND_ORIGIN: origin,
  EXPO_PUBLIC_CONTENT_ORIGIN: origin,
  EXPO_PUBLIC_APPLE_SIGN_IN_ORIGIN: origin,
});
await import("./start.mjs");
