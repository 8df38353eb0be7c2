/*
 * Stacks the blocks of an answer in a column; a block is skipped on a new render if the same
 * object is passed again.
 */
import { memo } from "react";
import { StyleSheet, View } from "react-native";
import type { RichBlock } from "@/chat/text/lineBlocks";
import { Block } from "./Block";

/** A growing answer draws only the blocks that are new. */
const SettledBlock = memo(Block);

/**
 * Positions serve as keys, which suits a list that grows at its end.
 */
export function RichBlocks({ blocks }: { blocks: readonly RichBlock[] }) {
  return (
    <View style={styles.column}>
      {blocks.map((block, position) => (
        <SettledBlock block={block} key={position} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ column: { alignSelf: "stretch", gap: 2 } });
