// The texts of the navigation. They are found by key, because the same French word has different translations elsewhere.
import { LANGS } from "../../core/language/localisation.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/**
 * Each row holds French, English, Spanish and Chinese. The position is the index in LANGS, so both
 * must keep the same order, and a new language needs a value in every row.
 */
const TEXTS = {
  play: ["Jouer", "Play", "Jugar", "开始游戏"],
  classroom: ["Ma classe", "My class", "Mi clase", "我的班级"],
  progress: ["Progression", "Progress", "Progreso", "进度"],
  profile: ["Profil", "Profile", "Perfil", "个人资料"],
  collection: ["Collection", "Collection", "Colección", "收藏"],
  home: ["Accueil", "Home", "Inicio", "首页"],
  classes: ["Classes", "Classes", "Clases", "班级"],
  sessions: ["Séances", "Sessions", "Sesiones", "课堂"],
  family: ["Famille", "Family", "Familia", "家庭"],
  homeworks: ["Devoirs", "Homework", "Deberes", "作业"],
  follow: ["Suivi", "Progress", "Seguimiento", "进度"],
  settings: ["Paramètres", "Settings", "Ajustes", "设置"],
  student: ["Élève", "Pupil", "Alumno", "学生"],
  teacher: ["Enseignant", "Teacher", "Profesor", "老师"],
  parent: ["Parent", "Parent", "Padre o madre", "家长"],
  adult: ["Adulte", "Adult", "Adulto", "成人"],
  offline: ["Hors ligne", "Offline", "Sin conexión", "离线"],
  online: ["En ligne", "Online", "En línea", "在线"],
  local: ["Réseau local", "Local network", "Red local", "局域网"],
  skip: ["Aller au contenu", "Skip to content", "Ir al contenido", "跳至内容"],
  navigation: ["Navigation principale", "Main navigation", "Navegación principal", "主导航"],
  level: ["Niveau", "Level", "Nivel", "等级"],
} as const;

export type ShellText = keyof typeof TEXTS;

export function appShellText(key: ShellText, { settings }: Pick<SavedData, "settings">): string {
  // The cast allows a search for a saved value that is not one of the known languages. The result
  // is then -1.
  const language = (LANGS as readonly unknown[]).indexOf(settings.lang);
  // An unknown language uses the first column. For "de", -1 becomes 0 and "play" gives "Jouer",
  // while "zh" finds "开始游戏".
  return TEXTS[key][Math.max(language, 0)]!;
}
