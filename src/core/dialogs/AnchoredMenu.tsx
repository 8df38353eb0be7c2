import { type ComponentProps, type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Menu, useTheme } from "react-native-paper";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { useGuardedLayer } from "@/core/kit/LayerGuard";
import { menuColors } from "@/core/look/colorSets";
import { appStrings } from "@/core/texts/appStrings";
import { returnFocusFromMenu } from "@/platform/view/modalFocus";
import { openMenus } from "./openMenus";
import { useAnchoredMenuPosition } from "./useAnchoredMenu";
import { useBackAction } from "./useBackAction";

interface Props {
  visible: boolean;
  onDismiss: () => void;
  /** The button that opens the menu. */
  anchor: ReactNode;
  children: ReactNode;
  /** For a button at the bottom edge, or on top of the keyboard. */
  opensUp?: boolean;
  contentStyle?: StyleProp<ViewStyle>;
  keyboardShouldPersistTaps?: ComponentProps<typeof Menu>["keyboardShouldPersistTaps"];
  testID?: string;
}

/** A menu that opens beside what was pressed and stays wholly inside the window. */
export function AnchoredMenu({
  visible,
  onDismiss,
  anchor,
  children,
  opensUp = false,
  contentStyle,
  keyboardShouldPersistTaps,
  testID,
}: Props) {
  const { anchorRef, maxWidth, menuProps } = useAnchoredMenuPosition(visible, opensUp);
  return (
    <View>
      <View ref={anchorRef} collapsable={false}>
        {anchor}
      </View>
      <AnchoredMenuSurface
        {...menuProps}
        onDismiss={onDismiss}
        keyboardShouldPersistTaps={keyboardShouldPersistTaps}
        testID={testID}
        contentStyle={[contentStyle, { maxWidth }]}
      >
        {children}
      </AnchoredMenuSurface>
    </View>
  );
}

/** For callers of `useAnchoredMenu`. */
function AnchoredMenuSurface(props: ComponentProps<typeof Menu>) {
  const { onDismiss } = props;
  useBackAction(props.visible, () => onDismiss?.());
  // The second half of the double tap that opens it lands beside it.
  const [isSecondHalf] = useState(createDoubleTapCheck);
  useLayoutEffect(() => {
    if (!props.visible) return;
    isSecondHalf();
    openMenus.update((count) => count + 1);
    return () => openMenus.update((count) => count - 1);
  }, [isSecondHalf, props.visible]);
  useGuardedLayer(props.visible);
  useEffect(() => (props.visible ? returnFocusFromMenu() : undefined), [props.visible]);
  // The toolkit's menu fades out when it is mounted or closed, and the fade's end removes it even
  // when it was opened meanwhile. So every opening gets a menu of its own.
  const [opening, setOpening] = useState({ visible: props.visible, number: 0 });
  if (opening.visible !== props.visible)
    setOpening({ visible: props.visible, number: opening.number + (props.visible ? 1 : 0) });
  const backgroundColor = menuColors[useTheme().dark ? "dark" : "light"];
  return (
    <Menu
      key={opening.number}
      overlayAccessibilityLabel={appStrings.common.close}
      {...props}
      // A new function each time would make the toolkit open the menu once more.
      onDismiss={() => isSecondHalf() || onDismiss?.()}
      contentStyle={[{ backgroundColor }, props.contentStyle]}
    />
  );
}

/** The toolkit's item, read from the right. */
function AnchoredMenuItem({
  containerStyle,
  contentStyle,
  titleStyle,
  ...rest
}: ComponentProps<typeof Menu.Item>) {
  return (
    <Menu.Item
      {...rest}
      containerStyle={[styles.item, containerStyle]}
      contentStyle={[rest.leadingIcon ? styles.besideIcon : null, contentStyle]}
      titleStyle={[styles.itemTitle, titleStyle]}
    />
  );
}

AnchoredMenu.Menu = AnchoredMenuSurface;
AnchoredMenu.Item = AnchoredMenuItem;

const styles = StyleSheet.create({
  item: { alignItems: "center", flexDirection: "row-reverse" },
  besideIcon: { marginLeft: 0, marginRight: 12 },
  itemTitle: { textAlign: "right", writingDirection: "rtl" },
});
