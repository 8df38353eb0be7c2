/*
 * Pads its content by what the keyboard covers and, once the keyboard rests, scrolls the focused
 * field or a marked group round it into the free part. Layout and keyboard changes renew the
 * measured frame, the frame gives the overlap, and a change in these schedules a reveal. Scroll
 * events record the offset from which the reveal reckons its target.
 */
import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from "react";
import { type HostInstance, ScrollView, type ScrollViewProps, StyleSheet, type View } from "react-native";
import { space } from "@/core/look/theme";
import { getFocusedField } from "@/platform/keyboard";
import { getKeyboardOverlap, getRevealDelta } from "./keyboardGeometry";
import { KeyboardInsetOwner, useHasKeyboardInsetOwner } from "./KeyboardInsetOwner";
import { RevealGroupsContext } from "./KeyboardRevealGroup";
import { useKeyboardGeometry } from "./useKeyboardGeometry";
import { useWindowSpan } from "./useWindowSpan";

interface Props extends ScrollViewProps {
  /** Kept free above and below what is scrolled into view. */
  revealMargin?: number;
  ref?: Ref<ScrollView>;
}

/** Makes room for the keyboard below its content, and scrolls the field that has focus into view. */
export function KeyboardAwareScrollView({
  revealMargin = space.stack,
  keyboardShouldPersistTaps = "handled",
  contentContainerStyle,
  onLayout,
  onScroll,
  children,
  ref,
  ...rest
}: Props) {
  const scrollView = useRef<ScrollView>(null);
  // The caller gets the same scroll view that the component holds in its own ref, which it needs
  // even when no ref is passed.
  useImperativeHandle(ref, () => scrollView.current as ScrollView);
  const frame = useRef<HostInstance>(null);
  const offset = useRef(0);
  // State keeps one set for the whole life of the component, so those who read it from the context
  // share the same instance. Changing its content renders nothing.
  const [groups] = useState(() => new Set<View>());
  const hasOwner = useHasKeyboardInsetOwner();
  const keyboard = useKeyboardGeometry();
  const [span, measure] = useWindowSpan(frame, true);
  // Stays 0 inside another owner, which already makes the room, and before the first measurement.
  const overlap = hasOwner || !span ? 0 : getKeyboardOverlap(span.bottom, keyboard);

  // The effects call through this ref, because `reveal` reads the keyboard's top and must be that
  // of the latest render. It is refilled after each render, before the effects below run.
  const latest = useRef({ measure, reveal });
  useLayoutEffect(() => {
    frame.current = (scrollView.current?.getNativeScrollRef() ?? null) as HostInstance | null;
    latest.current = { measure, reveal };
  });
  useLayoutEffect(() => {
    if (keyboard.inset > 0) latest.current.measure();
  }, [keyboard.inset]);

  useEffect(() => {
    // While the keyboard still moves, its top is no fixed target. The effect runs again when the
    // movement ends.
    if (keyboard.inset <= 0 || keyboard.moving) return;
    // One frame later the new bottom padding can be laid out, which gives the scroll its range. A
    // change before then cancels this request and makes a new one.
    const request = requestAnimationFrame(() => latest.current.reveal());
    return () => cancelAnimationFrame(request);
  }, [keyboard.inset, keyboard.moving, keyboard.top, overlap, span?.top, span?.bottom]);

  function reveal() {
    const field = getFocusedField();
    // Measured anew: a dialog moves with the keyboard without another layout.
    const rect = frame.current?.getBoundingClientRect();
    if (!rect || !field) return;
    const top = rect.top + revealMargin;
    // The free strip ends at the frame or the keyboard, whichever is higher. A frame from 100 to
    // 800, a keyboard top of 500 and a margin of 16 leave 116 to 484, so a group may be up to 368
    // high.
    const bottom = Math.min(rect.bottom, keyboard.top) - revealMargin;
    const target = findRevealTarget(field, groups, bottom - top);
    const delta = getRevealDelta(target, { top, bottom });
    // The delta is a distance, while `scrollTo` wants a position: offset 200 and delta 60 give
    // 260. A target above the start becomes 0.
    if (delta !== 0) scrollView.current?.scrollTo({ y: Math.max(0, offset.current + delta), animated: true });
  }

  return (
    <ScrollView
      {...rest}
      ref={scrollView}
      keyboardShouldPersistTaps={keyboardShouldPersistTaps}
      scrollEventThrottle={rest.scrollEventThrottle ?? 16}
      contentContainerStyle={
        overlap > 0
          ? [
              contentContainerStyle,
              {
                paddingBottom: Math.max(getBottomPadding(contentContainerStyle), overlap + revealMargin),
              },
            ]
          : contentContainerStyle
      }
      onLayout={(event) => {
        measure();
        onLayout?.(event);
      }}
      onScroll={(event) => {
        // iOS reports negative offsets while the content bounces at the top; they count as 0.
        offset.current = Math.max(0, event.nativeEvent.contentOffset.y);
        onScroll?.(event);
      }}
    >
      <RevealGroupsContext value={groups}>
        <KeyboardInsetOwner>{children}</KeyboardInsetOwner>
      </RevealGroupsContext>
    </ScrollView>
  );
}

/** The smallest marked group round the field that fits, or else the field alone. */
function findRevealTarget(field: HostInstance, groups: Set<View>, room: number): DOMRect {
  // With room for 368, groups of 420, 300 and 120 round the field give the one of 120: the first
  // is too high, and sorting puts the smallest in front.
  const around = [...groups]
    .filter((group) => group.contains(field))
    .map((group) => group.getBoundingClientRect())
    .filter((rect) => rect.height <= room)
    .sort((first, second) => first.height - second.height);
  // Without a fitting group the field itself is the target, even if it is higher than the room.
  return around[0] ?? field.getBoundingClientRect();
}

function getBottomPadding(style: ScrollViewProps["contentContainerStyle"]): number {
  const own = StyleSheet.flatten(style)?.paddingBottom;
  return typeof own === "number" ? own : 0;
}
