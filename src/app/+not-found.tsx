/** A link that leads nowhere opens home. */
export { HomeRedirect as default } from "@/core/launch/HomeRedirect";
