/*
 * Parses marked-up text into blocks and stacks them in a column. `RichText` does the parsing and
 * hands everything else on to `RichBlocks`, which can also be used directly with blocks that are
 * already parsed.
 */
import { memo } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import type { RichBlock } from "@/chat/text/lineBlocks";
import { richText } from "@/chat/text/richText";
import { Block } from "./Block";

interface Look {
  color?: string;
  selectable?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** A growing answer draws only the blocks that are new. */
const SettledBlock = memo(Block);

/** A text in the companion's markup. */
export function RichText({ text, ...look }: Look & { text: string }) {
  return <RichBlocks blocks={richText(text)} {...look} />;
}

/**
 * The memo compares props by identity, so a block is spared a new drawing only if its object stays
 * the same between renders.
 */
export function RichBlocks({
  blocks,
  color,
  selectable = true,
  style,
}: Look & { blocks: readonly RichBlock[] }) {
  const { colors } = useTheme();
  // The caller's `style` comes last and can override the column's own.
  return (
    <View style={[styles.column, style]}>
      {blocks.map((block, position) => (
        <SettledBlock
          block={block}
          color={color ?? colors.onSurface}
          key={position}
          selectable={selectable}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ column: { alignSelf: "stretch", gap: 2 } });
