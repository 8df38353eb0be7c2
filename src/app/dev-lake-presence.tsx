export { HomeRedirect as default } from "@/core/launch/HomeRedirect";
