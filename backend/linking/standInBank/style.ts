/**
 * Lays pages out as one column of at most 440px that fills the height of a phone. `main`,
 * `section` and `form` are nested flex columns, so the `auto` top margin of `.actions` pushes the
 * buttons to the bottom, and `sticky` keeps them in view over a long list. Colours are custom
 * properties that another sheet must define. `[hidden]` needs `!important`, because rules such as
 * `.row` set `display` too. The last media block overrides equal selectors above it: in a window
 * 900px high, `main` starts at 450 - 380 = 70px, and at 700px the minimum of 24px applies.
 */
export const STYLE = `
  body { min-height: 100dvh; background: var(--background-page); }
  main { display: flex; flex-direction: column; max-width: 440px; min-height: 100dvh; padding: 16px 20px 20px; }
  [hidden] { display: none !important; }

  .bar { display: flex; justify-content: flex-end; height: 32px; margin: 0 -8px; }
  .close { display: grid; place-items: center; width: 32px; height: 32px; margin: 0; padding: 0; border-radius: 16px;
    background: none; color: var(--content-secondary); }
  .close:hover { background: var(--background-secondary-hover); }
  .close svg { width: 18px; fill: none; stroke: currentColor; stroke-width: 2; stroke-linecap: round; }

  .pair { display: flex; justify-content: center; align-items: center; margin: 12px 0 20px; }
  .pair > img, .pair > span { width: 60px; height: 60px; border-radius: 18px; box-shadow: 0 1px 2px var(--shadow-card); }
  .pair > span { display: grid; place-items: center; background: var(--background-primary); }
  .pair > span svg { width: 34px; fill: var(--background-brand); }
  .pair i { width: 5px; height: 5px; margin: 0 3px; border-radius: 3px; background: var(--content-secondary); opacity: 0.25;
    animation: flow 1.8s infinite; }
  .pair i:first-of-type { margin-left: 12px; }
  .pair i:last-of-type { margin-right: 12px; }
  .pair i:nth-of-type(2) { animation-delay: 0.15s; }
  .pair i:nth-of-type(3) { animation-delay: 0.3s; }
  .pair i:nth-of-type(4) { animation-delay: 0.45s; }
  @keyframes flow { 30% { opacity: 0.9; } 60% { opacity: 0.25; } }
  @media (prefers-reduced-motion: reduce) { .pair i { animation: none; } }

  h1 { margin: 0; font-size: 28px; line-height: 34px; }
  h1:focus { outline: none; }
  section { display: flex; flex: 1; flex-direction: column; }
  .note { margin: 12px 0 0; padding: 10px 14px; border-radius: 12px; background: var(--background-info);
    color: var(--content-info); font-size: 14px; line-height: 20px; }
  .note strong { color: inherit; }

  form { display: flex; flex: 1; flex-direction: column; margin-top: 20px; }
  fieldset, .list { margin: 0; border: 0; border-radius: 16px; background: var(--background-primary); text-align: left;
    box-shadow: 0 1px 2px var(--shadow-card); }
  .list { padding: 0; list-style: none; overflow: hidden; }
  .row { display: flex; align-items: center; gap: 12px; min-height: 64px; padding: 10px 16px; font-size: 16px; line-height: 22px;
    cursor: pointer; color: inherit; text-decoration: none; }
  .row + .row, li + li .row { border-top: 1px solid var(--divider-primary); }
  label.row:hover, a.row:hover { background: var(--background-secondary-hover); }
  a.row:focus-visible { outline-offset: -2px; }
  .fixed .row { cursor: default; }
  .row img { width: 36px; height: 36px; border-radius: 10px; }
  .row > span { flex: 1; min-width: 0; overflow-wrap: anywhere; }
  .row small { display: block; color: var(--content-secondary); font-size: 14px; line-height: 20px; }
  .row b { font-weight: 400; font-variant-numeric: tabular-nums; white-space: nowrap; }
  .row input { position: relative; flex: none; width: 22px; height: 22px; margin: 0; border: 1.5px solid var(--content-secondary);
    border-radius: 7px; appearance: none; cursor: pointer; }
  .row input:checked { border-color: var(--background-brand); background: var(--background-brand); }
  .row input:checked::after { position: absolute; top: 2px; left: 6px; width: 5px; height: 10px; border: solid var(--content-white);
    border-width: 0 2px 2px 0; transform: rotate(45deg); content: ''; }
  .row input:focus-visible { outline: 2px solid var(--input-focus-border); outline-offset: 2px; }
  .allowed { display: flex; align-items: center; gap: 12px; }
  .allowed svg { flex: none; width: 20px; fill: none; stroke: var(--content-success); stroke-width: 2.5; stroke-linecap: round;
    stroke-linejoin: round; }
  .search { width: 100%; height: 48px; margin-bottom: 12px; padding: 0 16px; border: 1px solid var(--input-default-border);
    border-radius: 12px; background: var(--background-primary); }
  .search:focus-visible { outline: none; border-color: var(--input-focus-border); }

  .actions { position: sticky; bottom: 0; margin: auto -20px -20px; padding: 20px 20px 12px;
    background: linear-gradient(transparent, var(--background-page) 20px); }
  .actions button { min-height: 48px; margin-top: 0; border-radius: 14px; }
  .actions button + button { margin-top: 4px; }
  button:disabled { opacity: 0.45; cursor: default; }
  .quiet { background: none; color: var(--content-secondary); }
  .quiet:hover { background: var(--background-secondary-hover); }

  details { margin: 16px 0 0; text-align: left; font-size: 14px; line-height: 20px; }
  summary { width: fit-content; margin: 0 auto; padding: 6px 12px; border-radius: 8px; color: var(--content-secondary);
    cursor: pointer; list-style: none; }
  summary::-webkit-details-marker { display: none; }
  summary::after { display: inline-block; width: 6px; height: 6px; margin: 0 2px 3px 8px; border: solid currentColor;
    border-width: 0 1.5px 1.5px 0; transform: rotate(45deg); content: ''; }
  details[open] summary::after { margin-bottom: 0; transform: rotate(225deg); }
  .problems { display: flex; flex-wrap: wrap; gap: 8px; margin-top: 8px; }
  .problems button { flex: 1 1 140px; margin: 0; padding: 10px 12px; border: 1px solid var(--divider-primary); border-radius: 12px;
    background: none; color: inherit; font-size: 14px; line-height: 20px; }
  .problems button:hover { background: var(--background-secondary-hover); }

  .sign { display: grid; place-items: center; width: 64px; height: 64px; margin: 28px auto 0; border-radius: 32px; }
  .sign svg { width: 28px; fill: none; stroke: currentColor; stroke-width: 2.5; stroke-linecap: round; stroke-linejoin: round; }
  .bad { background: var(--background-danger); color: var(--content-danger); }
  .good { background: var(--background-success); color: var(--content-success); }
  .good svg { stroke-dasharray: 30; animation: draw 0.4s ease-out; }
  @keyframes draw { from { stroke-dashoffset: 30; } }

  @media (min-width: 600px) and (min-height: 700px) {
    main { min-height: 0; padding-top: 24px; }
    .bar { position: absolute; top: 20px; right: 28px; }
    main { margin-top: max(24px, calc(50dvh - 380px)); }
    .actions { position: static; margin: 24px 0 0; padding: 0; background: none; }
  }
`;
