/**
 * For unit tests: a fresh stand-in for each test, and a `fetch` that really reaches it.
 *
 *     jest.mock("@/core/settings", () => require("@tests/servers/standInForEachTest").standInSettings);
 *     const servers = standInForEachTest();
 *
 * The settings hold for code that reads them when it sends, not when it is loaded.
 */
import { runInThisContext } from "node:vm";
import { CONTENT_ROOT } from "./route";
import { type StandIn, startStandIn } from "./standIn";

const current = { origin: "" } as StandIn;

export const standInSettings = {
  get BACKEND_ORIGIN() {
    return current.origin;
  },
  get CONTENT_API_BASE() {
    return current.origin + CONTENT_ROOT;
  },
  get LEGACY_BACKEND_ORIGIN() {
    return current.origin;
  },
  get LEGACY_CONTENT_API_BASE() {
    return current.origin + CONTENT_ROOT;
  },
  get APPLE_SIGN_IN_ORIGIN() {
    return current.origin;
  },
  GOOGLE_WEB_CLIENT_ID: "web-client",
  GOOGLE_IOS_CLIENT_ID: "",
  webHost: "rooms.test",
  STORE_LISTING_URL: "https://store.test/listing",
  APP_STORE_ID: "123456",
  PLAY_STORE_HOST: "play.google.com",
  APP_STORE_HOST: "apps.apple.com",
  PROTECTION_GUIDE_DIGESTS: "",
  PUSH_PROJECT_ID: "push-project",
  ERROR_REPORTING_DSN: "",
  APP_ENVIRONMENT: "test",
  APP_VERSION: "1.0.0",
};

export function standInForEachTest(): StandIn {
  beforeEach(async () => {
    // The tests' own `fetch` is the phone's, with nothing behind it.
    globalThis.fetch = runInThisContext("fetch");
    Object.assign(current, await startStandIn());
  });
  afterEach(() => current.close());
  return current;
}
