/*
 * Checks that addresses of the current server are stored in their legacy form and that records
 * under either form count as the same source.
 */
import { persistedApiSource, sameApiSource } from "./apiSource";

// Fixed addresses keep the expected values independent of the app's real settings.
jest.mock("@/core/settings", () => ({
  APP_VERSION: "1.0.0",
  BACKEND_ORIGIN: "https://new.example",
  LEGACY_BACKEND_ORIGIN: "https://old.example",
  CONTENT_API_BASE: "https://new.example/v1",
  LEGACY_CONTENT_API_BASE: "https://old.example/v1",
}));

// In the last row "v10" merely begins like "v1"; without a slash after the base it must stay
// unchanged.
test.each([
  ["https://new.example", "https://old.example"],
  ["https://new.example/v1/card-packs", "https://old.example/v1/card-packs"],
  ["https://new.example/v10", "https://new.example/v10"],
])("%s is stored as %s", (url, stored) => expect(persistedApiSource(url)).toBe(stored));

test("a record stored before the server moved still belongs to it", () => {
  expect(sameApiSource("https://old.example/v1", "https://new.example/v1")).toBe(true);
  expect(sameApiSource(null, "https://new.example/v1")).toBe(false);
});
