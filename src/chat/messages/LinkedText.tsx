import { StyleSheet, Text } from "react-native";
import { splitAtLinks } from "@/chat/text/literals";
import { opensLink } from "@/platform/view/opensLink";

/** The inside of a text element. Each address in it can be pressed. */
export function LinkedText({ text }: { text: string }) {
  return splitAtLinks(text).map((piece, position) =>
    piece.address ? (
      <Text {...opensLink(piece.address)} key={position} style={styles.link}>
        {piece.text}
      </Text>
    ) : (
      piece.text
    ),
  );
}

const styles = StyleSheet.create({ link: { outlineOffset: 2, textDecorationLine: "underline" } });
