// The files of this area that register something when the page loads, one import per line.
import "./cards/card-texts.ts";
import "./cards/register-cards.ts";
import "./play/round.ts";
import "./setup/solo-setup.ts";
import "./sound/register-sound.ts";
import "./progress/stats-screen.ts";
