export { VererazuTabsLayout as default } from "@/shell/TabsLayout";
