/*
 * Checks that useRecordedQuickCues holds on to the files a minute began with. New versions arrive
 * by rerendering, first with the minute under way, then with begun false, where they are taken up.
 */
import { act, renderHook } from "@testing-library/react-native";
import { files } from "@/platform/files";
import { useRecordedQuickCues } from "./useRecordedQuickCues";

test("a minute under way keeps its voice when an update lands, and the next one takes the new", async () => {
  jest.spyOn(files, "playable").mockImplementation(async (uri) => uri);
  const input = (version: number, begun: boolean) => ({
    mood: "anxious" as const,
    media: { voice: `voice-${version}`, ending: { general: `ending-${version}`, intention: null } },
    hasIntention: false,
    begun,
  });
  const { result, rerender } = renderHook(useRecordedQuickCues, { initialProps: input(1, false) });
  async function heard(version: number, begun: boolean) {
    // The async act lets pending promises settle before the sources are read.
    await act(async () => rerender(input(version, begun)));
    return result.current?.sources.slice(0, 2);
  }
  expect(await heard(1, true)).toEqual(["voice-1", "ending-1"]);
  expect(await heard(2, true)).toEqual(["voice-1", "ending-1"]);
  expect(await heard(2, false)).toEqual(["voice-2", "ending-2"]);
});
