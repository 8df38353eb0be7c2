/*
 * Renders the presentation frame with a mocked native scene and plays the scene's part by firing
 * its completion event. The figure's picture must start the reveal, and readiness must wait for
 * the event that carries the scene's own generation.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import type { WylaSceneProps } from "@/platform/view/wylaScene";
import { renderScreen } from "@tests/renderScreen";
import { useWylaPresentation, WylaPresentationFrame } from "./WylaPresentationFrame";

// Any truthy value makes the frame choose its native reveal; a string also renders as a host
// element whose props can be read.
jest.mock("@/platform/view/wylaScene", () => ({ WylaScene: "WylaScene" }));

test("a native scene reveals the figure, which is ready only at its own scene's word", () => {
  let figure: ReturnType<typeof useWylaPresentation>;
  function Figure() {
    figure = useWylaPresentation();
    return null;
  }
  const onReady = jest.fn();
  renderScreen(
    <WylaPresentationFrame active height={110} onReady={onReady} reduceMotion={false} width={80}>
      <Figure />
    </WylaPresentationFrame>,
  );
  const scene = () => screen.getByTestId("wyla-presentation", { includeHiddenElements: true });
  const told = (generation: string) => {
    fireEvent(scene(), "revealComplete", { nativeEvent: { generation } });
    return [onReady.mock.lastCall[0], figure.revealed];
  };
  act(() => figure.onImageLoad());
  const { generation, reveal, animate } = scene().props as WylaSceneProps;
  expect([reveal, animate, onReady.mock.lastCall[0]]).toEqual([true, true, false]);
  // Generations count up from wyla-1, so wyla-0 belongs to no scene and must change nothing.
  expect(told("wyla-0")).toEqual([false, false]);
  expect(told(generation)).toEqual([true, true]);
});
