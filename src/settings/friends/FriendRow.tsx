/*
 * Draws one friend as a slice of a card: picture, name and a button for each link. The caller says
 * whether the row is first or last, and the top and bottom edges with their round corners are
 * drawn only there, so rows without a gap look like one card. The row remembers only the address
 * of a picture that failed; opening a link is left to the caller.
 */
import { Image } from "expo-image";
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { radius, space, typeRoles } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { appStrings } from "@/core/texts/appStrings";
import type { Friend, FriendLink } from "./friendsCatalog";

/**
 * The round shape and the divider's inset are both worked out from this size and move with it.
 */
const PICTURE = 44;
/**
 * The links take at most three of these and two gaps in width, 132 plus the gaps, so a fourth
 * button goes to the next line.
 */
const BUTTON = 44;
const texts = appStrings.friends;
/**
 * Looked up by platform without a fallback, so a platform added to the catalog needs an entry here
 * too.
 */
const icons = { instagram: "instagram", facebook: "facebook", tiktok: "music-note" };

interface Props {
  friend: Friend;
  /**
   * A single friend is both first and last, which closes the card on all sides.
   */
  first: boolean;
  last: boolean;
  onOpen: (link: FriendLink) => void;
}

/** The rows of a list form one card. */
export function FriendRow({ friend, first, last, onOpen }: Props) {
  const { colors, dark } = useTheme();
  const { card, cardBorder } = canvasSurfaceColors[dark ? "dark" : "light"];
  // The address is kept rather than a flag, so a row that receives another picture tries it, while
  // the failed one stays replaced by the icon.
  const [failedUrl, setFailedUrl] = useState<string | null>(null);
  const { name, imageUrl, links } = friend;
  // With large text the name takes a whole line without a limit and the buttons wrap below it;
  // otherwise it is cut after two lines and stands beside them.
  const hasLargeText = useHasLargeText();
  // Two hex digits are appended as alpha: 24 is 36 of 255, about 14 %, and 12 is 18 of 255, about
  // 7 %. This works only while the theme's primary colour is written as six hex digits.
  const tint = colors.primary + (dark ? "24" : "12");
  return (
    <View
      style={[
        styles.row,
        first && styles.first,
        last && styles.last,
        { backgroundColor: card, borderColor: cardBorder },
      ]}
    >
      {first ? null : <View style={[styles.divider, { backgroundColor: colors.outlineVariant }]} />}
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        style={[styles.picture, { backgroundColor: tint }]}
      >
        {imageUrl && imageUrl !== failedUrl ? (
          <Image
            onError={() => setFailedUrl(imageUrl)}
            source={{ uri: imageUrl }}
            style={StyleSheet.absoluteFill}
          />
        ) : (
          <Icon color={colors.primary} size={22} source="account-heart-outline" />
        )}
      </View>
      <View style={[styles.body, hasLargeText && styles.wrapped]}>
        <AppText
          numberOfLines={hasLargeText ? undefined : 2}
          style={[styles.name, hasLargeText && styles.ownLine]}
          variant="bodyLarge"
        >
          {name}
        </AppText>
        <View style={styles.links}>
          {links.map((link, index) => (
            <IconButton
              accessibilityHint={texts.opensExternally}
              accessibilityLabel={texts.openAccount(name, texts.platforms[link.platform]!)}
              containerColor={tint}
              icon={icons[link.platform]}
              iconColor={colors.primary}
              key={index}
              onPress={() => onOpen(link)}
              size={22}
              style={styles.link}
            />
          ))}
        </View>
      </View>
    </View>
  );
}

/**
 * The divider stops short of the picture: its inset is the 44 of the picture, the row's padding
 * before it and the gap after it, both space.sm.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    borderLeftWidth: 1,
    borderRightWidth: 1,
    flexDirection: "row-reverse",
    gap: space.sm,
    padding: space.sm,
  },
  first: { borderTopLeftRadius: radius.card, borderTopRightRadius: radius.card, borderTopWidth: 1 },
  last: { borderBottomLeftRadius: radius.card, borderBottomRightRadius: radius.card, borderBottomWidth: 1 },
  divider: {
    height: StyleSheet.hairlineWidth,
    left: 0,
    position: "absolute",
    right: PICTURE + 2 * space.sm,
    top: 0,
  },
  picture: {
    alignItems: "center",
    borderRadius: PICTURE / 2,
    height: PICTURE,
    justifyContent: "center",
    overflow: "hidden",
    width: PICTURE,
  },
  body: { alignItems: "center", flex: 1, flexDirection: "row-reverse", gap: space.sm },
  wrapped: { flexWrap: "wrap" },
  name: { ...typeRoles.label, flex: 1 },
  ownLine: { flexBasis: "100%" },
  // Three to a line, so that ten links leave room for the name.
  links: {
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    gap: space.xxs,
    maxWidth: 3 * BUTTON + 2 * space.xxs,
  },
  link: { borderRadius: BUTTON / 2, height: BUTTON, margin: 0, width: BUTTON },
});
