import { type ComponentProps, useEffect, useRef, useState } from "react";
import { type ScrollView, View } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { getWindowRect } from "@/platform/view/window";
import { PageScroll } from "@/study/kit/StudyPage";
import { QuestionView } from "./QuestionView";

/**
 * One question as a page; its owner keys it by the question. Under a passage or a figure the right
 * answer and its explanation may lie out of sight, so marking scrolls to them, at most up to the options.
 */
export function QuestionPage(props: ComponentProps<typeof QuestionView>) {
  const scroll = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const options = useRef<View>(null);
  const reduceMotion = useReduceMotion();
  const [cameMarked] = useState(props.reveal);
  const isJustMarked = props.reveal && !cameMarked;

  useEffect(() => {
    if (!isJustMarked) return;
    const request = requestAnimationFrame(() => {
      const [page, first] = [getWindowRect(content.current), getWindowRect(options.current)];
      if (page && first) scroll.current?.scrollTo({ y: first.y - page.y, animated: !reduceMotion });
    });
    return () => cancelAnimationFrame(request);
  }, [isJustMarked, reduceMotion]);

  // The bar shows, or an option below the edge would go unnoticed.
  return (
    <PageScroll ref={scroll} showsVerticalScrollIndicator persistentScrollbar>
      <View ref={content}>
        <QuestionView {...props} optionsRef={options} />
      </View>
    </PageScroll>
  );
}
