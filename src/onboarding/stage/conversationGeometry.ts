import { clamp } from "@/core/clamp";

export const CONVERSATION_HEADER = 52;
/** In a window that is lower inside its safe area, things move closer together. */
export const LOW_WINDOW = 740;
/** The picture's size, and the share of its height at which the figure's feet rest. */
export const CONVERSATION_GROUND = { width: 852, height: 1846, stand: 0.452 };

/** Of the figure's frame, 220 units high, the band shows 201; it begins 6 below the frame's top. */
const FRAME = { height: 220, shown: 201, above: 6, feet: 197.2 };

/** What the header, a line, the tallest scene and its action need of a window. */
const CONVERSATION_ROOM = 490;

/** The band in which the figure stands, and the figure's place in it. */
export interface Hero {
  /** Between the header and the band: in a tall window he would stand at the top of an empty page. */
  sky: number;
  heroHeight: number;
  wylaSize: number;
  wylaTop: number;
  wylaShift: number;
}

/** `figureX` is the share of the figure's width that lands on the centre line. */
export function conversationHero(window: {
  windowHeight: number;
  insets?: number;
  aspect: number;
  figureX?: number;
}): Hero {
  const { windowHeight, insets = 0, aspect, figureX = 0.5 } = window;
  // In a low window he gives way, so that no answer has to be scrolled to.
  const room = Math.max(140, windowHeight - insets - CONVERSATION_ROOM);
  const heroHeight = Math.round(Math.min(room, clamp(0.32 * windowHeight, 240, 320)));
  const unit = heroHeight / FRAME.shown;
  const wylaSize = Math.round((FRAME.height * unit) / aspect);
  return {
    sky: Math.round(0.6 * Math.max(0, windowHeight - insets - 900)),
    heroHeight,
    wylaSize,
    wylaTop: -Math.round(FRAME.above * unit),
    wylaShift: Math.round((0.5 - figureX) * wylaSize),
  };
}

export function conversationFeetY({ bandTop, heroHeight }: { bandTop: number; heroHeight: number }): number {
  return bandTop + (heroHeight * FRAME.feet) / FRAME.shown;
}

/** The least size at which the picture covers the window with its stand line under his feet. */
export function conversationGround(window: { windowWidth: number; windowHeight: number; feetY: number }) {
  const { windowWidth, windowHeight, feetY } = window;
  const { stand } = CONVERSATION_GROUND;
  const aspect = CONVERSATION_GROUND.height / CONVERSATION_GROUND.width;
  const height = Math.max(windowWidth * aspect, feetY / stand, (windowHeight - feetY) / (1 - stand));
  const width = height / aspect;
  return { width, height, left: (windowWidth - width) / 2, top: feetY - stand * height };
}

/** The scene is clear round the figure, and darkens from his feet down into the conversation. */
export function conversationVeilStops({
  windowHeight,
  heroBottom,
}: {
  windowHeight: number;
  heroBottom: number;
}) {
  const stop = (offset: number) => clamp((heroBottom + offset) / Math.max(1, windowHeight), 0, 1);
  return [stop(-70), stop(40), stop(200), 1] as const;
}
