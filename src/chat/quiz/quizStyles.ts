/*
 * Text and chip styles shared by the quiz card and its review; the theme's roles come first so
 * that the sizes override them.
 */
import { StyleSheet } from "react-native";
import { space, typeRoles } from "@/core/look/theme";

export const quizStyles = StyleSheet.create({
  heading: { ...typeRoles.heading, fontSize: 15, lineHeight: 24 },
  label: { ...typeRoles.label, fontSize: 14, lineHeight: 22 },
  body: { ...typeRoles.body, fontSize: 14, lineHeight: 22 },
  caption: typeRoles.secondary,
  chips: { columnGap: space.xs, flexDirection: "row-reverse", flexWrap: "wrap" },
});
