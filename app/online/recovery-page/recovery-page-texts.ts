/**
 * Supplies the wording of the recovery page in English, Spanish and Chinese, one table for each
 * two-letter language code. recuperer.ts takes the first browser language that is "fr" or a key
 * here, and copies the texts into the elements whose data-text attribute names them. French has no
 * table, so the page then keeps its own text. Every table needs the same keys, because a missing
 * one would leave its element empty.
 */
type Texts = Readonly<Record<string, string>>;

/** Translations. The French texts are in the HTML file. */
export const recoveryPageTexts = (): Readonly<Record<string, Texts>> => ({
  en: {
    title: "Get your Tallyfox account back",
    yourCode: "Your recovery code:",
    open: "Open Tallyfox",
    copy: "Copy the code",
    copied: "Copied!",
    installed:
      "Is Tallyfox already installed on this device? Open it, choose “Recover my account” and paste your code.",
    secret: "Keep this code secret: it opens your account.",
    noCode: "There is no code in this address. Scan the QR code of your profile again, or type your code in Tallyfox.",
  },
  es: {
    title: "Recupera tu cuenta de Tallyfox",
    yourCode: "Tu código de recuperación:",
    open: "Abrir Tallyfox",
    copy: "Copiar el código",
    copied: "¡Copiado!",
    installed:
      "¿Ya tienes Tallyfox instalado en este dispositivo? Ábrelo, elige «Recuperar mi cuenta» y pega tu código.",
    secret: "Guarda este código en secreto: abre tu cuenta.",
    noCode:
      "Esta dirección no contiene ningún código. Escanea otra vez el código QR de tu perfil o escribe tu código en Tallyfox.",
  },
  zh: {
    title: "找回你的 Tallyfox 账户",
    yourCode: "你的恢复代码：",
    open: "打开 Tallyfox",
    copy: "复制恢复代码",
    copied: "已复制！",
    installed: "这台设备上已经安装了 Tallyfox？打开它，选择“找回我的账户”，然后粘贴恢复代码。",
    secret: "请保密：有了这个恢复代码就能打开你的账户。",
    noCode: "这个网址里没有恢复代码。请重新扫描你个人资料中的二维码，或在 Tallyfox 中输入恢复代码。",
  },
});
