import type * as Entry from "./entry";
import {
  type CardsAssistIssue,
  type CardsAssistReply,
  type CardsAssistRequest,
  type PendingGeneration,
  PendingGenerationConflictError,
  type WylaCardOperations,
  type WylaGate,
} from "./cardHelp";

class Refusal extends Error {
  constructor(readonly issue: CardsAssistIssue) {
    super(issue);
  }
}

const operation = (result?: unknown) => jest.fn(async (..._given: unknown[]) => result as never);

function freshCompanion() {
  const access = { useExtra: false };
  return {
    /** What he says next, in turn; an issue is a refusal. */
    answers: [] as (CardsAssistReply | CardsAssistIssue)[],
    requests: [] as CardsAssistRequest[],
    pending: null as PendingGeneration | null,
    photos: [] as string[],
    origin: "",
    gate: {
      gate: (_cost, action) => action(access),
      refused: jest.fn(),
      access: () => access,
      know() {},
      applyUsage() {},
      points: { text: 1, cardsText: 1, cardsPdf: 2, videoShort: 2, videoLong: 4, recite: 2 },
      priced: false,
      usageBudget: null,
      checking: false,
      covering: false,
      dialog: null,
    } satisfies WylaGate,
    operations: {
      explain: operation(),
      addGenerated: operation(1),
      approve: operation({ added: 0, kept: [], approvedCards: [] }),
      discard: operation(),
      editDraft: operation(),
      setDraftsChapter: operation(),
      applySuggestion: operation(),
      dismissSuggestion: operation(),
    } satisfies WylaCardOperations,
  };
}

export const companion = freshCompanion();
export const resetCompanion = () => void Object.assign(companion, freshCompanion());

async function nextAnswer(): Promise<CardsAssistReply> {
  const answer = companion.answers.shift() ?? "failed";
  if (typeof answer === "string") throw new Refusal(answer);
  return answer;
}

const yes = async () => true;

/**
 * A companion who is there and says what the test tells him to:
 *
 *     jest.mock("@/companion/cards/entry", () => require("@/companion/cards/testCompanion").presentCompanion);
 */
export const presentCompanion: typeof Entry = {
  isCompanionAvailable: () => true,
  useWylaGate: () => companion.gate,
  requestCardsAssist(request) {
    companion.requests.push(request);
    return nextAnswer();
  },
  waitForCardsAssist: nextAnswer,
  cardsAssistIssue: (error) => (error instanceof Refusal ? error.issue : "failed"),
  cardsAssistNeededPoints: () => null,
  cardsQuestionsAvailable: yes,
  cardsMistakesAvailable: yes,
  cardsVideoAvailable: yes,
  cardsImagesMax: async () => 3,
  quickTestService: {
    get origin() {
      return companion.origin;
    },
    ensureIdentity: async () => "token",
    walletAccessAllowed: yes,
    wylaHeaders: () => ({}),
  },
  captureStudyImage: async () => companion.photos[0] ?? null,
  pickStudyImages: async (count) => companion.photos.slice(0, count),
  pickPdf: async () => ({ name: "درس.pdf", pageCount: 30, document: null }),
  extractPages: async (_document, first, last) => `pages ${first}-${last}`,
  readPendingGeneration: async () => companion.pending,
  async savePendingGeneration(record) {
    if (companion.pending) throw new PendingGenerationConflictError(companion.pending);
    companion.pending = record;
  },
  async clearPendingGeneration(requestId) {
    if (companion.pending?.requestId === requestId) companion.pending = null;
  },
  wylaCardOperations: () => companion.operations,
  startRecitation() {},
  stopRecitation() {},
  WylaReportAction: () => null,
};
