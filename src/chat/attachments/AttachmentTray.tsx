/*
 * Shows what is attached to the message, with buttons to remove it, to add pictures and to choose
 * what should be done with it. Several pictures get a tile each, and anything else is shown as one
 * thing with a name. The tray holds no state: each press goes to a callback, and the next props
 * show the result.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { wylaChat } from "@/core/texts/app/wylaChat";
import { ChatPicture } from "./ChatPicture";

const texts = wylaChat.attach;

/** What the companion could do with the attachment. */
export interface AttachmentIntent {
  /**
   * Handed back to `onIntent`, and the React key, so it must be unique among the intents.
   */
  key: string;
  label: string;
  /**
   * Without one, the button shows the label alone.
   */
  price?: string;
}

export interface TrayAttachment {
  kind: "image" | "pdf" | "youtube";
  /** Instead of the kind's own. */
  name?: string;
  /**
   * Read only for images. One is shown with its name, two or more as tiles.
   */
  pictures?: readonly string[];
}

const ICONS = { image: "image-outline", pdf: "file-pdf-box", youtube: "youtube" } as const;

/**
 * What both forms of the tray need. `AttachmentTray` keeps the intents to itself and passes the
 * rest on.
 */
interface FormProps {
  /**
   * The position counts from 0 in `pictures`.
   */
  attachment: TrayAttachment;
  /** Without a position all of them go. */
  onRemove: (position?: number) => void;
  /**
   * Without it there is no button for adding, for example when no more pictures fit.
   */
  onAdd?: () => void;
  disabled?: boolean;
}

interface Props extends FormProps {
  intents: readonly AttachmentIntent[];
  onIntent: (key: string) => void;
}

/** What is attached to the message that is being written. */
export function AttachmentTray({ intents, onIntent, ...form }: Props) {
  const { colors } = useTheme();
  const { attachment, disabled = false } = form;
  // An image with one picture, or with none yet, isn't a group and is drawn by `OneThing`.
  const isGroup = attachment.kind === "image" && (attachment.pictures?.length ?? 0) > 1;
  const edge = { borderColor: colors.outlineVariant };
  return (
    <View style={[styles.tray, edge, { backgroundColor: colors.elevation.level2 }]}>
      {isGroup ? <SeveralPictures {...form} /> : <OneThing {...form} />}
      {intents.length > 0 ? (
        <View style={[styles.row, styles.wrap]}>
          {intents.map(({ key, label, price }) => {
            // Also the button's accessible name, so the price is read out along with the label.
            const text = price ? texts.intent(label, price) : label;
            return (
              <Pressable
                key={key}
                role="button"
                aria-label={text}
                aria-disabled={disabled}
                disabled={disabled}
                hitSlop={4}
                onPress={() => onIntent(key)}
                style={({ pressed }) => [
                  styles.intent,
                  edge,
                  { backgroundColor: pressed ? colors.surfaceVariant : colors.surface },
                  disabled && styles.disabled,
                ]}
              >
                <AppText numberOfLines={1} style={[styles.intentText, { color: colors.primary }]}>
                  {text}
                </AppText>
              </Pressable>
            );
          })}
        </View>
      ) : null}
    </View>
  );
}

function SeveralPictures({ attachment: { pictures = [] }, onRemove, onAdd, disabled }: FormProps) {
  const { colors } = useTheme();
  // The position is part of each key, so the same picture attached twice still gives two keys.
  // Only the last 24 characters of the address are added, which keeps keys short for long ones.
  // After a removal, the later pictures move up and get new keys. Spoken labels count from 1,
  // while `onRemove` gets the position from 0.
  return (
    <View style={styles.row}>
      {pictures.map((uri, position) => (
        <View key={position + uri.slice(-24)}>
          <ChatPicture uri={uri} style={[styles.tile, { backgroundColor: colors.surfaceVariant }]} />
          <Pressable
            role="button"
            aria-label={texts.removeImage(position + 1)}
            disabled={disabled}
            hitSlop={8}
            onPress={() => onRemove(position)}
            style={[styles.centred, styles.removeMark, { backgroundColor: colors.inverseSurface }]}
          >
            <Icon source="close" size={12} color={colors.inverseOnSurface} />
          </Pressable>
        </View>
      ))}
      {onAdd ? (
        <Pressable
          role="button"
          aria-label={texts.addImage}
          disabled={disabled}
          onPress={() => onAdd()}
          style={({ pressed }) => [
            [styles.tile, styles.centred, styles.addTile, { borderColor: colors.outlineVariant }],
            pressed && { backgroundColor: colors.surfaceVariant },
          ]}
        >
          <Icon source="plus" size={22} color={colors.primary} />
        </Pressable>
      ) : null}
      <AppText numberOfLines={1} style={styles.name}>
        {texts.images(pictures.length)}
      </AppText>
    </View>
  );
}

/**
 * Removal calls `onRemove` with no argument, which means everything. The arrow function around it
 * matters: given directly to `onPress`, it would receive the press event as a position.
 */
function OneThing({ attachment, onRemove, onAdd, disabled }: FormProps) {
  const { colors, dark } = useTheme();
  const { kind, name, pictures } = attachment;
  // Undefined for a PDF, a video or an image without pictures; the icon of the kind is then drawn
  // instead. A name that is missing or only spaces gives way to the kind's own text.
  const uri = kind === "image" ? pictures?.[0] : undefined;
  return (
    <View style={styles.row}>
      {uri === undefined ? (
        <View
          style={[styles.tile, styles.centred, { backgroundColor: `${colors.primary}${dark ? "24" : "12"}` }]}
        >
          <Icon color={colors.primary} size={24} source={ICONS[kind]} />
        </View>
      ) : (
        <ChatPicture uri={uri} style={[styles.tile, { backgroundColor: colors.surfaceVariant }]} />
      )}
      <AppText ellipsizeMode="middle" numberOfLines={1} style={styles.name}>
        {isolateLatin(name?.trim() || texts[kind])}
      </AppText>
      {onAdd ? (
        <IconButton
          icon="image-plus-outline"
          size={20}
          accessibilityLabel={texts.addImage}
          disabled={disabled}
          iconColor={colors.primary}
          onPress={() => onAdd()}
          style={styles.iconButton}
        />
      ) : null}
      <IconButton
        icon="close"
        size={18}
        accessibilityLabel={texts.remove}
        disabled={disabled}
        iconColor={colors.onSurfaceVariant}
        onPress={() => onRemove()}
        style={styles.iconButton}
      />
    </View>
  );
}

/**
 * An icon button's negative left margin cancels the row's gap of the same size, so neighbouring
 * buttons touch without overlapping. The remove mark is 20 wide and reaches 4 beyond its tile;
 * with 8 more on each side, it reacts over 36. An intent is at least 40 high, and 4 above and
 * below make 48.
 */
const styles = StyleSheet.create({
  tray: { borderRadius: radius.card, borderWidth: StyleSheet.hairlineWidth, gap: 10, padding: space.sm },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  wrap: { flexWrap: "wrap" },
  centred: { alignItems: "center", justifyContent: "center" },
  tile: { borderRadius: radius.control, height: touchTarget, width: touchTarget },
  addTile: { borderStyle: "dashed", borderWidth: 1 },
  removeMark: { borderRadius: 10, height: 20, left: -4, position: "absolute", top: -4, width: 20 },
  name: { ...typeRoles.label, flex: 1, fontSize: 15, lineHeight: 22, marginRight: space.xxs },
  iconButton: {
    borderRadius: radius.pill,
    height: touchTarget,
    margin: 0,
    marginLeft: -space.xs,
    width: touchTarget,
  },
  intent: {
    borderRadius: radius.pill,
    borderWidth: 1,
    justifyContent: "center",
    maxWidth: "100%",
    minHeight: 40,
    paddingHorizontal: space.sm,
  },
  intentText: { ...typeRoles.label, fontSize: 14, lineHeight: 20 },
  disabled: { opacity: 0.55 },
});
