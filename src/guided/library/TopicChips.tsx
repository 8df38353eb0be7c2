/*
 * Shows a horizontal strip of chips to choose one topic, or null for all of them. It keeps no
 * selection of its own: a press goes to onSelect, and the parent passes the new selection back.
 */
import { useRef } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { FilterChip } from "@/core/kit/FilterChip";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

interface Props {
  /**
   * Must not repeat, since each topic is the key of its chip.
   */
  topics: readonly string[];
  selected: string | null;
  onSelect: (topic: string | null) => void;
}

export function TopicChips({ topics, selected, onSelect }: Props) {
  const strip = useRef<ScrollView>(null);
  return (
    <ScrollView
      contentContainerStyle={styles.strip}
      horizontal
      // The row begins at the right.
      onContentSizeChange={() => strip.current?.scrollToEnd({ animated: false })}
      ref={strip}
      showsHorizontalScrollIndicator={false}
    >
      <FilterChip
        label={appStrings.learning.allTopics}
        onPress={() => onSelect(null)}
        selected={selected === null}
      />
      {topics.map((topic) => (
        <FilterChip key={topic} label={topic} onPress={() => onSelect(topic)} selected={topic === selected} />
      ))}
    </ScrollView>
  );
}

/**
 * The reversed row puts the chip for all topics at the right end, and flexGrow keeps a few chips
 * at that side when they do not fill the width.
 */
const styles = StyleSheet.create({ strip: { flexDirection: "row-reverse", flexGrow: 1, gap: space.xs } });
