/**
 * For unit tests of the card screens' stores: a companion who lets everything through and says what the
 * test tells him to. Import it before the module under test.
 */
import { WylaError } from "@/companion/client/wylaError";
import type { WylaAccess } from "@/companion/usage/usageGate";
import type { WylaGate } from "@/companion/usage/useWylaGate";
import { DEFAULT_POINTS, TRIAL_PDF } from "@/companion/wallet/pointCosts";
import { keyValueStore } from "@/platform/keyValue.fake";
import type { CardsAssistReply, CardsAssistRequest } from "./cardRequests";
import type { CardsAssistIssue, NOT_ORDERED } from "./cardsAssistIssue";
import { PENDING_GENERATION_KEY, type PendingGeneration } from "./pendingGeneration";

type Refusal = CardsAssistIssue | typeof NOT_ORDERED;

/**
 * Issues that the service spells differently; one that is not listed is thrown under its own name.
 */
const CODES: Partial<Record<Refusal, string>> = {
  failed: "request_failed",
  expired: "request_expired",
};

/**
 * Built anew for each reset, so that queued answers, recorded requests and the calls of `refused`
 * do not leak into the next test.
 */
function freshCompanion() {
  // One object for both `gate` and `access()`: a test that changes `useExtra` changes it for both.
  const access = { useExtra: false };
  return {
    /** What he says next, in turn; an issue is a refusal. */
    answers: [] as (CardsAssistReply | Refusal)[],
    requests: [] as CardsAssistRequest[],
    photos: [] as string[],
    origin: "",
    gate: {
      gate: (_cost: number, action: (access: WylaAccess) => void) => action(access),
      refused: jest.fn(),
      offerExtra: () => false,
      access: () => access,
      know() {},
      applyUsage() {},
      points: DEFAULT_POINTS,
      pricing: "points",
      pdf: TRIAL_PDF,
      usageBudget: null,
    } as unknown as WylaGate,
  };
}

/**
 * Read from the store at each access, so a test sees what the code under test has saved; with no
 * entry it is null.
 */
const stored = {
  get pending(): PendingGeneration | null {
    return JSON.parse(keyValueStore.entries.get(PENDING_GENERATION_KEY) ?? "null");
  },
};
/**
 * `stored` has to be the target: `Object.assign` reads getters of its sources, so the other way
 * round `pending` would be frozen at its first value. The name begins with "mock" because Jest
 * lets hoisted factories use only such outside variables.
 */
const mockCompanion = Object.assign(stored, freshCompanion());
export const companion = mockCompanion;

/**
 * Fills the same object again instead of replacing it, since the mocks and the tests hold on to
 * it.
 */
export function resetCompanion(): void {
  Object.assign(companion, freshCompanion());
  keyValueStore.entries.delete(PENDING_GENERATION_KEY);
}

/**
 * An empty queue refuses with "request_failed". A queued string is thrown, so "expired" becomes
 * "request_expired"; a reply object is returned.
 */
async function mockAnswer(): Promise<CardsAssistReply> {
  const answer = companion.answers.shift() ?? "failed";
  if (typeof answer === "string") throw new WylaError(CODES[answer] ?? answer);
  return answer;
}

// Requesting, waiting and recovering draw from one queue, so answers must be queued in the order
// of the calls. Only the request is recorded.
jest.mock("./cardRequests", () => ({
  ...jest.requireActual("./cardRequests"),
  requestCardsAssist(request: CardsAssistRequest) {
    mockCompanion.requests.push(request);
    return mockAnswer();
  },
  waitForCardsAssist: () => mockAnswer(),
  recoverCardsAssist: () => mockAnswer(),
}));
jest.mock("./cardFeatures", () => ({
  cardsQuestionsAvailable: async () => true,
  cardsMistakesAvailable: async () => true,
  cardsVideoAvailable: async () => true,
  cardsImagesMax: async () => 3,
}));
jest.mock("./quickTestService", () => ({
  quickTestService: {
    get origin() {
      return mockCompanion.origin;
    },
    ensureIdentity: async () => "token",
    walletAccessAllowed: async () => true,
    wylaHeaders: () => ({}),
  },
}));
// Photos are not used up: the camera gives the first one again and again, and the gallery the
// first `count`.
jest.mock("./studyImages", () => ({
  captureStudyImage: async () => mockCompanion.photos[0] ?? null,
  pickStudyImages: async (count: number) => mockCompanion.photos.slice(0, count),
}));
// The extracted pages are a plain text such as "pages 1-5", which lets a test recognise the range
// in a recorded request.
jest.mock("./pdfPages", () => ({
  ...jest.requireActual("./pdfPages"),
  pickPdf: async () => ({ name: "درس.pdf", pageCount: 30, document: null }),
  extractPages: async (_document: null, first: number, last: number) => `pages ${first}-${last}`,
}));
