export { followLink as redirectSystemPath } from "@/shell/followLink";
