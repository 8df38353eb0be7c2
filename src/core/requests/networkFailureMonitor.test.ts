/*
 * Checks how addresses are reduced to route names and how failed statuses are sorted into causes.
 * Identifiers such as 123 or ABC234 must not appear in a route.
 */
import { classifyNetworkFailure, networkRoute } from "./networkFailureMonitor";

test.each([
  ["https://x.example/api/ai/commands/123", "ai", "ai/commands"],
  ["https://x.example/api/focus-rooms/rooms/ABC234/presence", "focus-rooms", "focus-rooms/rooms"],
  ["https://x.example/api/account", "account", "account"],
  ["https://x.example/wp-json/vererazu/v1/card-packs/17", "content", "content/card-packs"],
  ["https://x.example/api/unknown/cards", "other", "other"],
  ["not an address", "other", "other"],
])("%s", (url, service, route) => expect(networkRoute(url)).toEqual({ service, route }));

// The same 404 is ignored when the service words it with its own code, but counts as a broken
// contract without a body.
test.each([
  [404, { code: "rest_no_route" }, "contract"],
  [404, { code: "not_found" }, "ignored"],
  [404, null, "contract"],
  [401, null, "ignored"],
  [413, {}, "contract"],
  [429, {}, "rate_limited"],
  [502, {}, "server"],
])("status %d with %j", (status, payload, cause) => {
  expect(classifyNetworkFailure("http", status, payload)).toEqual({ cause, code: `http_${status}` });
});
