export { FocusAtmospheresScreen as default } from "@/home/atmospheres/FocusAtmospheresScreen";
