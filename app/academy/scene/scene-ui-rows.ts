import type { Translations } from "../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const sceneRows = (): readonly Translations[] => [
  ["Salle en trois dimensions. Les commandes de sélection, de caméra et de placement sont disponibles sous la vue.", "The room in 3D. You can choose, turn, zoom and move things with the buttons below.", "Sala en 3D. Los botones de abajo sirven para elegir, girar, acercar y colocar.", "三维教室。用下面的按钮可以选择、旋转、缩放和摆放。"],
  ["Comptoir de l’école en trois dimensions. Les commandes de caméra et les actions du comptoir sont disponibles sous la vue.", "The school’s counter in 3D. You can turn and zoom with the buttons below, and trade under the picture.", "El mostrador de la escuela en 3D. Los botones de abajo sirven para girar y acercar; las acciones del mostrador están debajo de la imagen.", "学校柜台的三维画面。用下面的按钮可以旋转和缩放，图下可以交易。"],
  ["Le moteur 3D n’a pas pu être chargé.", "The 3D view could not be loaded.", "No se ha podido cargar la vista en 3D.", "三维画面没能加载。"],
  ["La vue 3D a été interrompue. Les commandes de la salle restent disponibles.", "The 3D view has stopped. Everything else in the room still works.", "La vista en 3D se ha detenido. Todo lo demás de la sala sigue funcionando.", "三维画面中断了，教室里的其他功能照常可用。"],
];
