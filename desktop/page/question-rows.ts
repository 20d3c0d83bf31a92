/** The questions of the window in French, English, Spanish and Chinese. */
export const questionRows = (): readonly (readonly [fr: string, en: string, es: string, zh: string])[] => [
  ["Caméra et microphone", "Camera and microphone", "Cámara y micrófono", "摄像头和麦克风"],
  [
    "Autoriser la caméra et le microphone ?",
    "Allow the camera and the microphone?",
    "¿Permitir la cámara y el micrófono?",
    "允许使用摄像头和麦克风吗？",
  ],
  [
    "Autoriser la caméra pour scanner un QR code ?",
    "Allow the camera to scan a QR code?",
    "¿Permitir la cámara para escanear un código QR?",
    "允许使用摄像头扫描二维码吗？",
  ],
  [
    "Autoriser le microphone pour répondre à voix haute ?",
    "Allow the microphone for answering out loud?",
    "¿Permitir el micrófono para responder en voz alta?",
    "允许使用麦克风语音作答吗？",
  ],
  [
    "La reconnaissance vocale dépend du système et peut utiliser un service distant. Vous pouvez refuser et utiliser le clavier. L’accès est accordé jusqu’au rechargement de cette fenêtre.",
    "Speech recognition depends on the system and may use a remote service. You can refuse and use the keyboard. Access lasts until this window is reloaded.",
    "El reconocimiento de voz depende del sistema y puede usar un servicio remoto. Puedes rechazarlo y usar el teclado. El acceso dura hasta que se recargue esta ventana.",
    "语音识别取决于系统，可能会使用远程服务。你可以拒绝，改用键盘。授权在重新加载此窗口前有效。",
  ],
  [
    "Les images du QR code sont analysées dans l’application. L’accès est accordé pour cette fenêtre jusqu’à son rechargement.",
    "The pictures of the QR code are read inside the app. Access lasts until this window is reloaded.",
    "Las imágenes del código QR se analizan en la aplicación. El acceso dura hasta que se recargue esta ventana.",
    "二维码图像只在应用内识别。授权在重新加载此窗口前有效。",
  ],
  ["Refuser", "Refuse", "Rechazar", "拒绝"],
  ["Autoriser", "Allow", "Permitir", "允许"],
];
