// The drawings that the app ships. Add a name here and run `npm run generate`.

const names = (list: string) => list.trim().split(/\s+/);

export const feather = names(`
  activity alert-circle alert-triangle archive arrow-down arrow-down-left arrow-down-right arrow-left arrow-right
  arrow-up arrow-up-right award bar-chart bar-chart-2 bell bell-off book-open bookmark briefcase calendar camera
  camera-off check check-circle check-square chevron-down chevron-left chevron-right chevron-up circle clipboard clock
  code columns compass copy corner-down-right credit-card crosshair database delete dollar-sign download edit edit-2
  edit-3 external-link eye eye-off file file-text filter flag folder gift globe grid hash heart help-circle home image
  inbox info instagram key layers link list loader lock log-in log-out mail map map-pin maximize-2 menu message-circle
  message-square minus minus-circle moon more-horizontal more-vertical paperclip pause percent phone pie-chart play
  plus plus-circle refresh-cw repeat rotate-ccw rotate-cw search send settings share shield shopping-bag shopping-cart
  sidebar slash sliders smartphone smile square star sun tag target thumbs-down thumbs-up tool trash trash-2
  trending-down trending-up truck unlock upload user user-plus users wifi-off x x-circle zap zap-off
`);

export const lucide = names(`
  arrow-left-right arrow-up-down banknote bitcoin building calculator car chart-line chevrons-up-down coins gem
  grip-vertical landmark lightbulb list-checks merge palette piggy-bank pin receipt sheet sparkle sparkles split store
  unlink wallet
`);

/** Our name for a drawing that its set names differently. */
export const aliases = {
  'circle-slashed': 'feather/slash',
  'create-new': 'feather/edit',
  expand: 'feather/maximize-2',
  'face-id': 'lucide/scan-face',
  'scan-receipt': 'lucide/scan-text',
  shared: 'feather/users',
  stack: 'feather/layers',
  'touch-id': 'lucide/fingerprint-pattern',
};

/** Outlines that also come solid, under their name followed by "-filled". */
export const filled = names(`
  bell bookmark circle flag folder heart home lightbulb message-circle shield sparkle sparkles star thumbs-down
  thumbs-up zap
`);

/** Company marks. One with a colour keeps it wherever it is drawn. */
export const companies: Record<string, { slug: string; color?: string }> = {
  apple: { slug: 'apple' },
  'facebook-filled': { slug: 'facebook' },
  'twitter-filled': { slug: 'x' },
  reddit: { slug: 'reddit', color: '#ff4500' },
};
