/** Controls that other texts send the user to by name. */
export const wylaControls = {
  usage: "استخدام وايلا",
  balance: "رصيد وايلا",
  recover: "استعادة الطلب",
};
