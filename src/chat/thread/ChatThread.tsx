/*
 * Draws the scrolling conversation and ties its ScrollView to the scroll object of the chat.
 * Sizes, offsets and drags flow from the view to that object, which moves the view through the
 * handle attached in the layout effect. ThreadBody hands over the view of each line by id, and the
 * handle measures those views to find where a line stands. The button for the latest line reads
 * and calls the same scroll object.
 */
import { useLayoutEffect, useRef, useState } from "react";
import {
  type NativeScrollEvent,
  type NativeSyntheticEvent,
  Pressable,
  ScrollView,
  StyleSheet,
  View,
} from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { useChat } from "@/chat/host/ChatContext";
import { chatTones, floatingLook } from "@/chat/look/chatTones";
import { WYLA_CHAT_HEADER_FADE, WYLA_CHAT_HEADER_HEIGHT } from "@/chat/look/WylaChatHeader";
import { RECOVERY_NOTICE_ROOM } from "@/chat/panel/panelNotices";
import { space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { keyboardDismissMode, type ScrollPlace, watchDrags } from "@/platform/view/scrollDrags";
import { getWindowRect, useWindowSize } from "@/platform/view/window";
import type { DueCards } from "./OpeningOffers";
import { ThreadBody } from "./ThreadBody";

/** What the header and its fade cover of whatever scrolls under them. */
export const UNDER_HEADER = WYLA_CHAT_HEADER_HEIGHT + WYLA_CHAT_HEADER_FADE;

export function ChatThread({ dueCards }: { dueCards: DueCards }) {
  const { engine, scroll, thread } = useChat();
  const { fontScale } = useWindowSize();
  // While this is true, a second paddingTop overrides the one in styles.content and leaves room
  // for the notice, growing with the font scale.
  const hasNotice = useSignal(engine.state, (chat) => chat.recoverable);
  const scrollView = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  // One map for the life of the component, changed in place: lines that come and go cause no
  // render, and the effect that depends on it does not run again for them.
  const [lineViews] = useState(() => new Map<string, View>());

  // A layout effect runs once the refs are filled, so the view can be taken as present.
  useLayoutEffect(() => {
    const view = scrollView.current!;
    const drags = watchDrags(view, scroll);
    const detach = scroll.attach({
      scrollTo(y) {
        view.scrollTo({ y, animated: false });
        // Each scroll made through this handle is followed by takeOver, so the drag watcher hears
        // of moves that did not come from a finger.
        drags.takeOver();
      },
      scrollToEnd() {
        view.scrollToEnd({ animated: false });
        drags.takeOver();
      },
      // Read when it is needed: a browser does not tell of a line that has only moved.
      offsetOf(id) {
        // Both rectangles are in window coordinates and move together, so their difference does
        // not depend on how far the thread is scrolled.
        const [line, top] = [getWindowRect(lineViews.get(id)), getWindowRect(content.current)];
        return line && top && Math.max(0, line.y - top.y - UNDER_HEADER - space.sm);
      },
      checkDrag: drags.check,
      forgetDrag: drags.takeOver,
    });
    // Also runs when scroll or thread is replaced, so the old pair is released before the new one
    // is attached.
    return () => {
      drags.stop();
      detach();
      thread.endReveal();
    };
  }, [lineViews, scroll, thread]);

  function keepLineView(id: string, view: View | null) {
    // A null view takes the line out of the map, so offsetOf does not measure a view that has
    // gone.
    if (view) lineViews.set(id, view);
    else lineViews.delete(id);
  }

  return (
    <>
      <ScrollView
        keyboardDismissMode={keyboardDismissMode}
        keyboardShouldPersistTaps="handled"
        onContentSizeChange={(_, height) => scroll.contentResized(height)}
        onLayout={({ nativeEvent }) => scroll.viewportResized(nativeEvent.layout.height)}
        onMomentumScrollEnd={(event) => scroll.momentumEnded(placeOf(event))}
        onScroll={(event) => scroll.scrolled(placeOf(event))}
        onScrollBeginDrag={scroll.dragStarted}
        onScrollEndDrag={(event) => scroll.dragEnded(placeOf(event))}
        ref={scrollView}
        scrollEventThrottle={32}
        testID="chat-thread"
      >
        <View
          collapsable={false}
          ref={content}
          style={[
            styles.content,
            hasNotice && { paddingTop: UNDER_HEADER + RECOVERY_NOTICE_ROOM * fontScale },
          ]}
        >
          <ThreadBody dueCards={dueCards} onLineView={keepLineView} />
        </View>
      </ScrollView>
      <LatestButton />
    </>
  );
}

function LatestButton() {
  const theme = useTheme();
  const tones = chatTones(theme);
  const { scroll } = useChat();
  // Returns only after the hooks above have run, so their order is the same whether or not the
  // button shows.
  if (!useSignal(scroll.latestShown)) return null;
  return (
    <Pressable
      aria-label={appStrings.smartWyla.latest}
      hitSlop={4}
      onPress={scroll.toEnd}
      role="button"
      style={({ pressed }) => [
        styles.latest,
        floatingLook(theme),
        { backgroundColor: pressed ? theme.colors.surfaceVariant : tones.raised },
      ]}
    >
      <Icon color={theme.colors.onSurface} size={20} source="arrow-down" />
    </Pressable>
  );
}

/**
 * Keeps the vertical measures alone. With offset 600, viewport 400 and content 1000, the thread is
 * at its end, as 600 + 400 = 1000.
 */
function placeOf({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>): ScrollPlace {
  const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
  return { offset: contentOffset.y, content: contentSize.height, viewport: layoutMeasurement.height };
}

/**
 * The top padding lets the first line start below the header and its fade. The button is
 * positioned absolutely, so it lies over the thread and takes no height from it.
 */
const styles = StyleSheet.create({
  content: { gap: space.sm, paddingBottom: space.sm, paddingHorizontal: space.md, paddingTop: UNDER_HEADER },
  latest: {
    alignItems: "center",
    alignSelf: "center",
    borderRadius: 20,
    bottom: space.sm,
    height: 40,
    justifyContent: "center",
    position: "absolute",
    width: 40,
  },
});
