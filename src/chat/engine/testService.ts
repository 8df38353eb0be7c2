/*
 * Answers requests in tests from two tables kept by route, and records each request before it
 * looks for an answer, so failed ones are found in it too. Queued answers are used up first, then
 * the standing one serves.
 */
import type { Fields } from "@/core/parse";

export const TEST_TOKEN = `wyla_${"0".repeat(36)}.${"a".repeat(43)}`;

/** May throw, or take its time. */
type Answer = (body: any) => Fields | Promise<Fields>;

/**
 * The companion's service in memory, so that a test can move the clock:
 *
 *     jest.mock("@/companion/client/wylaRequest", () => require("@/chat/engine/testService").mockedRequests);
 */
export const service = {
  sent: [] as { route: string; body: any }[],
  standing: new Map<string, Answer>(),
  coming: new Map<string, Answer[]>(),

  on: (route: string, answer: Answer) => void service.standing.set(route, answer),
  /** For the next requests only, in turn. */
  next: (route: string, ...answers: Answer[]) =>
    void service.coming.set(route, [...(service.coming.get(route) ?? []), ...answers]),
  bodies: (route: string) => service.sent.filter((one) => one.route === route).map(({ body }) => body),

  reset(): void {
    service.sent = [];
    service.standing.clear();
    service.coming.clear();
    // Comes after the clearing, which would remove it.
    service.on("POST /identity", () => ({ token: TEST_TOKEN }));
  },
};

/**
 * The rejection is made only when the request comes, so none stands unhandled before.
 */
export const fails = (error: unknown) => () => Promise.reject(error);

export const mockedRequests = {
  async wylaRequest(path: string, _token: string, method = "GET", body?: unknown): Promise<Fields> {
    // "/commands/abc" with PUT becomes "PUT /commands/:id", so one answer serves every id.
    const route = `${method} ${path.replace(/^\/commands\/.+/, "/commands/:id")}`;
    service.sent.push({ route, body });
    const answer = service.coming.get(route)?.shift() ?? service.standing.get(route);
    if (!answer) throw new Error(`No answer for ${route}`);
    return answer(body);
  },
};
