export { VisualFocusScreen as default } from "@/readiness/entry";
