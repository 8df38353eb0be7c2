/*
 * Gives a list in a browser its pull to refresh, with a disc that slides in from above.
 * `followPull` turns touches and mouse drags into a distance, which the component keeps as state
 * and draws as a share of the way. Letting go far enough down calls `onRefresh`, and `refreshing`
 * then holds the disc in place.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { ActivityIndicator, StyleSheet, View, type ViewStyle } from "react-native";
import { holdPageWhileDragging } from "./dragHold";
import type { RefreshControlProps } from "./RefreshControl";

/** A press that moves less than this is a tap. */
const SLOP = 8;
const REFRESH_DISTANCE = 96;
const DISC = 40;
const RESTING_TOP = 16;

export function RefreshControl(props: RefreshControlProps) {
  const { refreshing, onRefresh, color, backgroundColor, style, children } = props;
  const frame = useRef<View>(null);
  const [pulled, setPulled] = useState(0);
  // Reads the newest props although the listeners are attached once; a pull during a refresh
  // starts no second one.
  const refresh = useEffectEvent(() => refreshing || onRefresh());
  useEffect(() => followPull(frame.current as unknown as HTMLElement, setPulled, () => refresh()), []);

  // Half the way, 48 pixels, gives a share of 0.5 and a top of 0.5 * 56 - 40 = -12, so the disc
  // still is partly above the edge. From 96 on it rests at 16.
  const share = refreshing ? 1 : Math.min(1, pulled / REFRESH_DISTANCE);
  return (
    <View ref={frame} style={[styles.frame, style, pulled > 0 && styles.pulled]}>
      {children}
      {share > 0 ? (
        <View
          style={[styles.disc, { backgroundColor, opacity: share, top: share * (DISC + RESTING_TOP) - DISC }]}
        >
          <ActivityIndicator animating={share === 1} color={color} hidesWhenStopped={false} />
        </View>
      ) : null}
    </View>
  );
}

/** By touches and the mouse, since a browser cancels a finger's pointer events once it could scroll. */
function followPull(frame: HTMLElement, onPull: (distance: number) => void, onRefresh: () => void) {
  let start: { x: number; y: number } | null = null;
  let distance = 0;

  function pointOf(event: MouseEvent | TouchEvent) {
    const { clientX, clientY } = "touches" in event ? event.touches[0]! : event;
    return { x: clientX, y: clientY };
  }
  function begin(event: MouseEvent | TouchEvent) {
    // Further down the list a drag is ordinary scrolling, so a pull can only begin at the top.
    const isAtTop = (frame.firstElementChild?.scrollTop ?? 0) <= 0;
    start = isAtTop && !("button" in event && event.button !== 0) ? pointOf(event) : null;
  }
  function move(event: MouseEvent | TouchEvent) {
    if (!start) return;
    const { x, y } = pointOf(event);
    const down = y - start.y;
    const sideways = Math.abs(x - start.x);
    // The first move past the slop decides: 10 sideways and 6 down gives the gesture up until the
    // next press, while 5 sideways and 20 down starts a pull. From then on the distance stays at
    // least 1, even if the finger goes back above its start, so this is not decided again.
    if (distance === 0 && Math.max(Math.abs(down), sideways) < SLOP) return;
    if (distance === 0 && down <= sideways) start = null;
    else onPull((distance = Math.max(1, down)));
  }
  // Runs for every release on the page; without a pull the distance is 0 and nothing refreshes. A
  // cancelled touch never refreshes, however far it went.
  function end(event: Event) {
    if (distance >= REFRESH_DISTANCE && event.type !== "touchcancel") onRefresh();
    start = null;
    onPull((distance = 0));
  }

  const listening = new AbortController();
  const options = { signal: listening.signal, passive: true, capture: true };
  for (const name of ["touchstart", "mousedown"] as const) frame.addEventListener(name, begin, options);
  // On the document, so that a drag is followed outside the frame too.
  for (const name of ["touchmove", "mousemove"] as const) document.addEventListener(name, move, options);
  for (const name of ["touchend", "touchcancel", "mouseup"]) document.addEventListener(name, end, options);
  // Or a picture under the mouse would be dragged out of the page.
  frame.addEventListener("dragstart", (event) => event.preventDefault(), { signal: listening.signal });
  // The listeners above capture, so for a `touchmove` the distance is up to date before this asks
  // for it.
  const releasePage = holdPageWhileDragging(() => distance > 0);
  return () => {
    listening.abort();
    releasePage();
  };
}

const styles = StyleSheet.create({
  frame: { flex: 1, overflow: "hidden" },
  pulled: { userSelect: "none" } as ViewStyle,
  disc: {
    alignItems: "center",
    alignSelf: "center",
    borderRadius: DISC / 2,
    boxShadow: "0 1px 4px rgba(0,0,0,0.25)",
    height: DISC,
    justifyContent: "center",
    pointerEvents: "none",
    position: "absolute",
    width: DISC,
  },
});
