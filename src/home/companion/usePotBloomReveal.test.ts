/*
 * Runs the reveal hook against the real growth store with a stopped clock, once for a flower that
 * has just bloomed and once for one that bloomed earlier.
 */
import { act, renderHook } from "@testing-library/react-native";
import { flushGrowth, getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";
import { testPlant } from "@/garden/model/testGarden";
import { stopClock } from "@tests/clock";
import { usePotBloomReveal } from "./usePotBloomReveal";

/**
 * The garden goes into both the store and the props, because the hook reads from its props but
 * marks flowers as seen in the store.
 */
async function watch(ageMs: number) {
  const clock = stopClock("2026-03-02T09:00");
  const flower = testPlant("1:1", Date.now() - ageMs, "rose");
  const garden = { plants: [flower], unseen: [flower.id] };
  updateGrowth((state) => ({ ...state, ...garden }));
  await flushGrowth();
  const inputs = { waiting: true, watching: true, roundId: flower.id, flower, garden };
  const { result, rerender } = renderHook(usePotBloomReveal, { initialProps: inputs });
  const unseen = () => flushGrowth().then(() => getGrowthSnapshot().state.unseen);
  return {
    clock,
    result,
    unseen,
    // Changes apply to the first inputs and do not add up over calls.
    change: (more: Partial<typeof inputs>) => rerender({ ...inputs, ...more }),
  };
}

test("a fresh flower opens at once, and is told of once", async () => {
  // 3000 ms is within the 5000 ms limit, so no timer is set.
  const { clock, result, unseen } = await watch(3000);
  expect(result.current.opening).toBe(true);
  // Kept from this render so that the second call is a late one, which must bring no news.
  const { finish } = result.current;
  act(finish);
  expect([result.current.news?.speech.length, await unseen()]).toEqual([1, []]);
  act(result.current.clearNews);
  act(finish);
  await clock.advance(1000);
  expect(result.current).toMatchObject({ opening: false, news: null });
});

test("an older one waits a moment; left while it opens, it stays for home's notice", async () => {
  // 8000 ms is past the limit, so the opening comes after 600 ms.
  const { clock, result, unseen, change } = await watch(8000);
  await clock.advance(599);
  expect(result.current.opening).toBe(false);
  await clock.advance(1);
  const { opening, finish } = result.current;
  // Looking away drops the reveal, so `finish` finds nothing to end and the flower stays unseen.
  change({ watching: false });
  act(finish);
  expect([opening, result.current.news, await unseen()]).toEqual([true, null, ["1:1"]]);
});
