/*
 * Draws a full row that acts as one button, with an optional icon, a label and a chevron. The same
 * row serves for leading to another view and for folding a section, depending on whether expanded
 * is given.
 */
import { View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { statisticsStyles } from "./statisticsStyles";

interface Props {
  title: string;
  icon?: string;
  /** Without it the link is disabled. */
  onPress?: () => void;
  /** Given for a link that folds something; without it the link leads on. */
  expanded?: boolean;
}

export function StatisticsLink({ title, icon, onPress, expanded }: Props) {
  const color = useTheme().colors.onSurfaceVariant;
  // Undefined and false must stay distinct: false is a closed fold and points down, while
  // undefined points left, which is onward in a right-to-left layout.
  const chevron = expanded === undefined ? "chevron-left" : expanded ? "chevron-up" : "chevron-down";
  return (
    <TouchableRipple
      aria-expanded={expanded}
      aria-label={title}
      borderless
      disabled={!onPress}
      onPress={() => onPress?.()}
      role="button"
      style={statisticsStyles.linkRow}
    >
      <View style={statisticsStyles.linkContent}>
        {icon ? <Icon color={color} size={20} source={icon} /> : null}
        <AppText style={statisticsStyles.linkLabel} variant="labelLarge">
          {title}
        </AppText>
        <Icon color={color} size={18} source={chevron} />
      </View>
    </TouchableRipple>
  );
}
