// Everything that this area registers when the page loads, one import a line.
import "./cards/card-texts.ts";
import "./cards/register-cards.ts";
import "./challenge-launch.ts";
import "./quick-games.ts";
import "./review-skills.ts";
import "./learning-replay.ts";
import "./learning-rewards.ts";
import "./round.ts";
import "./solo-setup.ts";
import "./sound/register-sound.ts";
import "./stats-screen.ts";
