/*
 * Draws one item of the transcript. The role decides the path: "assistant" goes to WylaMessage,
 * which receives the footer and the remaining props, and any other role goes to UserMessage, with
 * the pictures as its attachment and the footer after it.
 */
import type { ComponentProps } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { ChatPicture } from "@/chat/attachments/ChatPicture";
import type { TranscriptItem } from "@/chat/engine/transcript";
import { UserMessage } from "@/chat/messages/UserMessage";
import { WylaMessage } from "@/chat/messages/WylaMessage";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { readableText } from "./readableText";

const texts = appStrings.smartWyla;

interface Props extends Omit<ComponentProps<typeof WylaMessage>, "text"> {
  item: Pick<TranscriptItem, "role" | "text">;
  /** In place of the item's text. */
  shown?: string;
  /**
   * Drawn for a user's item only; the assistant's path does not read them.
   */
  images?: readonly string[];
  /**
   * Without it the pictures are still drawn, but cannot be pressed.
   */
  onOpenPicture?: (index: number) => void;
}

/** One line of the conversation, the user's or his. */
export function Bubble({ item, shown, images = [], onOpenPicture, footer, ...actions }: Props) {
  // An empty string in shown also replaces the item's text, since only null or undefined falls
  // through to readableText.
  const text = shown ?? readableText(item.text);
  // While the assistant's text is blank, the footer stands alone without a message round it.
  if (item.role === "assistant")
    return text.trim() ? <WylaMessage {...actions} footer={footer} text={text} /> : footer;
  // The wording of imageQuestion is hidden only beside pictures; without them it is shown like
  // other text.
  const hasPictures = images.length > 0;
  return (
    <>
      <UserMessage
        attachment={hasPictures ? <Pictures images={images} onOpen={onOpenPicture} /> : undefined}
        // The app's own words for a picture that came without any.
        text={hasPictures && text.trim() === texts.imageQuestion ? "" : text}
      />
      {footer}
    </>
  );
}

function Pictures({ images, onOpen }: { images: readonly string[]; onOpen?: (index: number) => void }) {
  const { attach } = texts.chat;
  // A single picture gets its own label and 200 by 150; several share a counted label and are 80
  // square.
  const isOne = images.length === 1;
  return (
    <View
      aria-label={isOne ? attach.image : attach.images(images.length)}
      role="group"
      style={styles.pictures}
    >
      {images.map((uri, index) => (
        <Pressable
          aria-label={attach.openPicture}
          disabled={!onOpen}
          key={index}
          onPress={() => onOpen?.(index)}
          role="button"
        >
          <ChatPicture style={isOne ? styles.single : styles.small} uri={uri} />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  pictures: { flexDirection: "row-reverse", gap: space.xxs },
  single: { borderRadius: radius.row, height: 150, width: 200 },
  small: { borderRadius: radius.control, height: 80, width: 80 },
});
