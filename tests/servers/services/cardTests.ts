/*
 * Serves the contents of self tests and collects the reports sent about them. The tests appear in
 * the catalog of the card packs service, whose list is filled here when this service is created.
 * Both routes pass through one check that answers a set refusal or an unknown id before the test
 * is read.
 */
import { SELF_TESTS, type ShelfQuestion, type ShelfTest } from "../packs/selfTests";
import { refuse } from "../reply";
import { CONTENT_ROOT } from "../route";
import type { Handler, StandIn } from "../standIn";
import cardPacks from "./cardPacks";
import { sha256 } from "./uploads";

export const TEST_CONTENT_ROUTE = `POST ${CONTENT_ROOT}/card-tests/:id/content` as const;
export const TEST_REPORT_ROUTE = `POST ${CONTENT_ROOT}/card-tests/:id/report` as const;

const REFUSALS = {
  403: "card_test_region_unavailable",
  404: "card_test_not_found",
  429: "card_test_rate_limited",
};

/** For a picture with the wrong hash, see `spoilFile` of the packs. */
export default function cardTests(server: StandIn) {
  const tests = new Map(SELF_TESTS.map((test) => [`t-${test.number}`, test]));
  const refused = new Map<string, keyof typeof REFUSALS>();
  const reports: object[] = [];

  const listed = server.service(cardPacks).tests;
  // These same objects go into the catalog's list, and the map keeps them within reach by id for
  // `revise`.
  const summaries = new Map([...tests].map(([id, test]) => [id, summaryOf(test)]));
  listed.push(...summaries.values());

  function aboutTest(answer: (test: ShelfTest, body: object) => object): Handler {
    return ({ params, json }) => {
      // A set refusal wins over the lookup; without one, an unknown id gives 404 and a known one
      // null, which lets the answer through.
      const status = refused.get(params.id!) ?? (tests.has(params.id!) ? null : 404);
      return status ? refuse(status, REFUSALS[status]) : answer(tests.get(params.id!)!, json as object);
    };
  }

  server.on(TEST_CONTENT_ROUTE, aboutTest(contentOf));
  server.on(
    TEST_REPORT_ROUTE,
    aboutTest((test, body) => {
      reports.push({ test: `t-${test.number}`, ...body });
      return { ok: true };
    }),
  );

  return {
    reports,
    /** A new revision, with these questions in the place of the old ones. */
    revise(id: string, questions: ShelfQuestion[]) {
      const test = { ...tests.get(id)!, questions };
      tests.set(id, test);
      // Written into the existing object, because the catalog holds that one; a new object would
      // leave the catalog with the old revision and question count.
      Object.assign(summaries.get(id)!, summaryOf(test));
    },
    /** The test stays in the catalog. Null lifts the refusal. */
    refuse: (id: string, status: keyof typeof REFUSALS | null) =>
      void (status ? refused.set(id, status) : refused.delete(id)),
  };
}

/**
 * Only the questions enter the hash, so a change of title or passages keeps the revision.
 */
function headOf({ number, questions }: ShelfTest) {
  return { id: `t-${number}`, revision: sha256(JSON.stringify(questions)).slice(0, 16) };
}

function summaryOf(test: ShelfTest) {
  const { packId, title, number, questions, summary } = test;
  return {
    ...headOf(test),
    packId,
    title,
    type: "drill",
    questionCount: questions.length,
    free: true,
    order: number,
    ...summary,
  };
}

/**
 * Question ids follow position, "q-1" for the first, so reordering the questions gives their ids
 * to others.
 */
function contentOf(test: ShelfTest) {
  return {
    schemaVersion: 1,
    ...headOf(test),
    premium: "none",
    passages: Object.entries(test.passages ?? {}).map(([id, text]) => ({ id, text })),
    questions: test.questions.map(([text, options, correct, more], index) => ({
      id: `q-${index + 1}`,
      text,
      options,
      correct,
      ...more,
    })),
  };
}
