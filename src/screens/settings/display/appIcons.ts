// Drawn by scripts/drawAssets.ts.
import iconDefault from '../../../../assets/appIcons/small/AppIcon-Default.png';
import iconDark from '../../../../assets/appIcons/small/AppIcon-Dark.png';
import iconLight from '../../../../assets/appIcons/small/AppIcon-Light.png';
import iconRed from '../../../../assets/appIcons/small/AppIcon-Red.png';
import iconBlue from '../../../../assets/appIcons/small/AppIcon-Blue.png';
import iconGreen from '../../../../assets/appIcons/small/AppIcon-Green.png';
import iconPurple from '../../../../assets/appIcons/small/AppIcon-Purple.png';
import iconPink from '../../../../assets/appIcons/small/AppIcon-Pink.png';
import iconIndigo from '../../../../assets/appIcons/small/AppIcon-Indigo.png';
import iconBlack from '../../../../assets/appIcons/small/AppIcon-Black.png';
import iconYellow from '../../../../assets/appIcons/small/AppIcon-Yellow.png';
import iconMint from '../../../../assets/appIcons/small/AppIcon-Mint.png';
import iconSky from '../../../../assets/appIcons/small/AppIcon-Sky.png';
import iconLime from '../../../../assets/appIcons/small/AppIcon-Lime.png';
import iconPride from '../../../../assets/appIcons/small/AppIcon-Pride.png';

/** In the order of the grid. The names are those by which the system knows the icons. */
export const APP_ICONS = [
  { name: 'AppIcon-Default', label: 'Default', picture: iconDefault },
  { name: 'AppIcon-Dark', label: 'Dark', picture: iconDark },
  { name: 'AppIcon-Light', label: 'Light', picture: iconLight },
  { name: 'AppIcon-Red', label: 'Red', picture: iconRed },
  { name: 'AppIcon-Blue', label: 'Blue', picture: iconBlue },
  { name: 'AppIcon-Green', label: 'Green', picture: iconGreen },
  { name: 'AppIcon-Purple', label: 'Purple', picture: iconPurple },
  { name: 'AppIcon-Pink', label: 'Pink', picture: iconPink },
  { name: 'AppIcon-Indigo', label: 'Indigo', picture: iconIndigo },
  { name: 'AppIcon-Black', label: 'Black', picture: iconBlack },
  { name: 'AppIcon-Yellow', label: 'Yellow', picture: iconYellow },
  { name: 'AppIcon-Mint', label: 'Mint', picture: iconMint },
  { name: 'AppIcon-Sky', label: 'Sky', picture: iconSky },
  { name: 'AppIcon-Lime', label: 'Lime', picture: iconLime },
  { name: 'AppIcon-Pride', label: 'Pride', picture: iconPride },
] as const;

/**
 * A union of the literal names in the list above, which `as const` makes possible; without it each
 * name would be a plain string, and a misspelt one would pass the type check. A new entry joins
 * the union by itself. Take care when removing one: a name that is still stored would match no
 * tile, and the screen falls back to the default only when nothing is stored.
 */
export type AppIconName = (typeof APP_ICONS)[number]['name'];

/**
 * The icon that is marked while no choice is stored. The type ties it to the list, so renaming
 * that entry without changing this line fails to compile. A reset does not pass this name on: it
 * calls `changeAppIcon` without one.
 */
export const DEFAULT_APP_ICON: AppIconName = 'AppIcon-Default';
