import type { Translations } from "../../../core/language/text-pack.ts";

// biome-ignore format: one text a line
export const counterSceneRows = (): readonly Translations[] => [
  ["Salle de vente de la guilde", "The guild’s shop", "Tienda del gremio", "公会的商店"],
  ["Comptoir · Niveau {v0}", "Counter · Level {v0}", "Mostrador · Nivel {v0}", "柜台 · {v0} 级"],
  ["Comptoir : {v0}, niveau {v1}", "Counter of {v0}, level {v1}", "Mostrador de {v0}, nivel {v1}", "{v0} 的柜台，{v1} 级"],
  ["Comptoir partagé en 3D. Tournez la vue et zoomez pour explorer les vitrines.", "The shared counter in 3D. Turn and zoom to look at everything.", "Mostrador común en 3D. Gira y acerca la vista para explorarlo.", "共用柜台的三维画面。旋转和缩放，看看展柜吧。"],
  ["La vue illustrée du comptoir reste utilisable sans 3D.", "The counter is shown as a picture, without 3D.", "El mostrador se muestra como dibujo, sin 3D.", "柜台以图画显示，不需要三维画面。"],
  ["Préparation du comptoir en 3D…", "Preparing the counter in 3D…", "Preparando el mostrador en 3D…", "正在准备柜台的三维画面……"],
  ["Salle visitée", "Room you are visiting", "Sala que visitas", "参观的教室"],
  ["Salle 3D en visite. Vous pouvez tourner la vue et zoomer.", "You are visiting this room in 3D. You can turn and zoom.", "Estás de visita en esta sala en 3D. Puedes girar y acercar la vista.", "正在参观三维教室，可以旋转和缩放。"],
  ["La 3D n’est pas disponible sur cet appareil. La salle est montrée en image.", "This device has no 3D. The room is shown as a picture.", "Este dispositivo no tiene 3D. La sala se muestra como dibujo.", "这台设备不支持三维画面，教室以图画显示。"],
];
