/** How many slips of a finger lie between two words: a letter too many, too few or wrong, or two swapped. */
export function countSlips(typed: string, meant: string) {
  let beforeLast: number[] = [];
  let last = Array.from({ length: meant.length + 1 }, (_, index) => index);
  for (let row = 1; row <= typed.length; row += 1) {
    const current = [row];
    for (let column = 1; column <= meant.length; column += 1) {
      const isSame = typed[row - 1] === meant[column - 1];
      const isSwapped = typed[row - 1] === meant[column - 2] && typed[row - 2] === meant[column - 1];
      current[column] = Math.min(
        (last[column] ?? 0) + 1,
        (current[column - 1] ?? 0) + 1,
        (last[column - 1] ?? 0) + (isSame ? 0 : 1),
        isSwapped ? (beforeLast[column - 2] ?? 0) + 1 : Infinity,
      );
    }
    [beforeLast, last] = [last, current];
  }
  return last[meant.length] ?? 0;
}

const slipsAllowed = ({ length }: string) => (length < 10 ? 1 : 2);

/** Short words are one letter away from too many others: "data" isn't "date", but "moth" may be "month". */
const isSlip = (typed: string, meant: string) =>
  typed.length > 3 &&
  (typed.length > 4 || typed.length !== meant.length) &&
  countSlips(typed, meant) <= slipsAllowed(typed);

const sortLetters = (word: string) => [...word].sort().join('');

/** "Teh" and "hwo" are too short for anything but two letters in the wrong order. */
export const isSwap = (typed: string, meant: string) =>
  typed.length > 2 && countSlips(typed, meant) === 1 && sortLetters(typed) === sortLetters(meant);

/** "Spnd" and "mch" leave out the vowels. */
const isWithoutVowels = (typed: string, meant: string) =>
  typed.length > 1 && !/[aeiou]/.test(typed) && meant.replace(/(?!^)[aeiou]/g, '') === typed;

/** Words of their own, however near they are to others: whoever writes "party" means no "part". */
const OTHER_WORDS = new Set(
  `abide accidental acres act admired admiring admitting agent allow alter among appeal appealing area arena assure
  atom autopsy awake award bacon bait bald ball band bare bark barn base batter bean bear beast beat believer bell
  belt bench bent bite bitter blank bled blend block blond blood boat boiling booth boring bound bra brake branch
  bread breed breeding brig broker brook brother brush buffet bulls bumper bunch burst bury busy butter camel camp
  campus cancer cane cart carve carved cease cello certainty champ chance chap charm chase chat cheat cheek cheer
  chimp choke chopper chuck clamp clan clarity classified clause cleaner clearer clearing closer closet cloth coast
  coats cold comet compassion compete competing computer concept concern confuse considerable consultant convert
  coroner couch county court covert cramp crash crate cult curse curtain cute dairy daring decade defend defending
  deliver discussion dive diving dose doubted dove drawn dried dripping driver drone drown eager ear earrings easier
  east eastern educational empire enter event expert extensive fairy farm fasten father fear feast feathers fiance
  fiend fight filed filming fish fist flare fling flood flour flower fond forged form formed found freed garbage
  gasping geek gentle goat gold gown grain grant grape grave greet grind guest guilt hairy handler handy hard
  hardest hash hated hating hats haunt healed healing healthy heart hides hint hips honesty horse hose hunting
  hustler ideal identity importance importantly independent injured intent intercepted invent invented jumpy king
  knots lady land laser launch layer lazy leaders leads leaf leaking lean leaning lease leash leaving lent letter
  licked lies lifted lifting linen liters litter lively liver load loft lonely loner loose loot lords loser lover
  loving maid maker mama manager manly manor marker master match math mayor meat mechanical medal meditation
  melt metal mighty mine mixed moaning monkey mother mouth nearby neat neon nest newer nicer niece noon note
  occurred officer older originally ounce packed paint painter painting palace pale palm party pasta patrol peace
  petty pie pier pilot pint pipe pity placed plain planet plant plate playing poker positively poster potion pots
  powder practiced pray praying precious prevent prick pride prime print printer printing prize probable probe
  proceeding produce properly protect provided provides punk quack quiet quilt quote race racing radio raging raid
  rally rat raving react realm receiver reduced relay relieve relocation reminder remote reply requirement resent
  reset resort revelation revenge rider ridge risky rodeo rooster ruin ruining sack sacred safely sakes sale salmon
  saloon salt sample sand saying scale scar scare scarf scent scope score scum seat seed seek seize sending sewing
  shack shade shaft shake shall shame shape shark sharp shave shaving sheep sheet shelf ship shipped shipping shirt
  shock shoe shoot short shot shout shove shoved shower shred shrine sick significant simpler sing singing sire site
  skill slack slave sleep slick slide slipped slit slower smack smash smashed smashing smell smiled smoked snack
  sneak snoring snowing sock solar solid sonar sore space spare spark spear speed spell spice spill spine spit spite
  splash spoke spoon sporting spying stack staff stage stale stall star stare staring starter statue staying steak
  steel steer step stick sticky stiff sting stink stir stole stone stopped stopping storage stories storm story
  stove stranger stray string struck stuffy style substantial suck suing suit suited superb supper supposedly
  suspicions sweat sweep swell swept swift swine swore tablet tale tall tapes teach teaches team tend tent thick
  thin thine threat thugs tide tie tile timer tire token tone tool torn tough tow town toy trace trail transition
  translation transmit traps tray treaty tree triad trick troll truce truck tuned tying untie vague valve visa wager
  wailing waist wander wandered wandering wars whale whatsoever wheat whiskey whisper white winner witch woods wore
  world worse worthy wound writer writing`.split(/\s+/),
);
const isOther = (typed: string) => OTHER_WORDS.has(typed) || OTHER_WORDS.has(typed.replace(/s$/, ''));

/** Whether someone who typed this probably meant that. People rarely miss a word's first letter. */
export const isProbably = (typed: string, meant: string) =>
  typed === meant ||
  (typed[0] === meant[0] &&
    !isOther(typed) &&
    (isWithoutVowels(typed, meant) ||
      (Math.abs(typed.length - meant.length) <= 2 && (isSlip(typed, meant) || isSwap(typed, meant)))));
