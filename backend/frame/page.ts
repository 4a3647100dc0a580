import { createHash } from 'node:crypto';
import { colors, fontFaces, markPath } from '../generated/look.ts';

const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

const USED_COLORS = [
  'content-primary',
  'content-secondary',
  'content-link',
  'content-danger',
  'content-info',
  'content-success',
  'content-white',
  'background-page',
  'background-primary',
  'background-secondary',
  'background-secondary-hover',
  'background-danger',
  'background-info',
  'background-success',
  'background-brand',
  'background-brand-hover',
  'divider-primary',
  'input-default-border',
  'input-focus-border',
  'shadow-card',
] as const;

const declareColors = (side: 0 | 1) => USED_COLORS.map((name) => `--${name}: ${colors[name][side]};`).join(' ');

/** The look of the app's signed-out screens and of its cards. */
const STYLE = `
  ${fontFaces}
  :root { color-scheme: light dark; ${declareColors(0)} }
  @media (prefers-color-scheme: dark) { :root { ${declareColors(1)} } }
  * { box-sizing: border-box; }
  body { margin: 0; background: var(--background-primary); color: var(--content-primary);
    font: 16px/24px QuorvanSans-Book, system-ui, sans-serif; -webkit-font-smoothing: antialiased; }
  strong, h2, button, .button, .code, .total { font-family: QuorvanSans-Medium, system-ui, sans-serif; font-weight: 400; }
  header { display: flex; justify-content: center; align-items: center; height: 56px; background: var(--background-primary); }
  header a { display: flex; align-items: center; gap: 7px; color: inherit; text-decoration: none;
    font: 23px/32px QuorvanSerif-Medium, Georgia, serif; letter-spacing: -0.02em; }
  header svg { width: 25px; fill: var(--background-brand); }
  main { max-width: 488px; margin: 0 auto; padding: 32px 24px 48px; text-align: center; }
  h1 { margin: 0 0 8px; font: 30px/38px QuorvanSerif-Medium, Georgia, serif; letter-spacing: -0.6px; text-wrap: balance; }
  h2 { margin: 0; font-size: 18px; line-height: 26px; }
  p { margin: 8px 0 0; color: var(--content-secondary); overflow-wrap: anywhere; text-wrap: pretty; }
  strong { color: var(--content-primary); }
  a { color: var(--content-link); }
  .small { font-size: 14px; line-height: 20px; }
  [role='alert'] { color: var(--content-danger); }
  :focus-visible { outline: 2px solid var(--input-focus-border); outline-offset: 2px; }

  button, .button { display: block; width: 100%; margin-top: 16px; padding: 10px 16px; border: 0; border-radius: 12px;
    background: var(--background-brand); color: var(--content-white); font-size: 16px; line-height: 24px; text-align: center;
    text-decoration: none; cursor: pointer; }
  button:hover, .button:hover { background: var(--background-brand-hover); }

  form { margin-top: 24px; text-align: left; }
  fieldset { margin: 0; padding: 0; overflow: hidden; border: 1px solid var(--input-default-border); border-radius: 12px; }
  fieldset:focus-within { border-color: var(--input-focus-border); }
  label { display: block; padding: 10px 16px; font-size: 14px; line-height: 20px; cursor: text; }
  label + label { border-top: 1px solid var(--divider-primary); }
  input, textarea { display: block; width: 100%; padding: 0; border: 0; background: none; color: inherit; font: inherit;
    font-size: 16px; line-height: 24px; text-overflow: ellipsis; caret-color: var(--input-focus-border); }
  textarea { height: 144px; resize: none; }
  input:focus-visible, textarea:focus-visible { outline: none; }
  input[readonly], ::placeholder { opacity: 1; color: var(--content-secondary); }

  .cards { background: var(--background-page); }
  .cards main { max-width: 592px; padding: 24px 16px 48px; text-align: left; }
  article { margin-top: 16px; padding: 16px; border-radius: 12px; background: var(--background-primary);
    box-shadow: 0 1px 2px var(--shadow-card); }
  article p:not(.small) { color: inherit; }
  article .button { width: fit-content; padding: 6px 12px; border-radius: 8px; background: var(--background-secondary);
    color: inherit; font-size: 14px; }
  article .button:hover { background: var(--background-secondary-hover); }
  table { width: 100%; margin-top: 8px; border-collapse: collapse; }
  td { padding: 8px 8px 8px 0; border-top: 1px solid var(--divider-primary); vertical-align: top; font-size: 14px; line-height: 20px; }
  .figure { padding-right: 0; text-align: right; white-space: nowrap; font-variant-numeric: tabular-nums; }
  .code, .total { font-size: 30px; line-height: 38px; font-variant-numeric: tabular-nums; }
  .code { letter-spacing: 0.12em; }
  .qr { margin-top: 8px; border-radius: 12px; }
  .codes { columns: 200px 2; margin: 16px 0 0; padding: 0; list-style: none; font: 14px/28px ui-monospace, monospace; }
`;

class Markup {
  readonly text: string;

  constructor(text: string) {
    this.text = text;
  }
}

type Content = string | Markup | Content[] | undefined;

function render(content: Content = ''): string {
  if (Array.isArray(content)) return content.map((part) => render(part)).join('');
  return content instanceof Markup ? content.text : content.replace(/[&<>"']/g, (sign) => ESCAPES[sign] ?? sign);
}

/** A template whose values are escaped, unless they are markup themselves. */
export const markup = (parts: TemplateStringsArray, ...values: Content[]) =>
  new Markup(parts.map((part, index) => part + render(values[index])).join(''));

const MARK = new Markup(
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 28 24" fill="${colors['background-brand'][0]}" aria-hidden="true"><path fill-rule="evenodd" d="${markPath}"/></svg>`,
);

const declareTheme = (theme: Theme) =>
  new Markup(`<style>:root:root { color-scheme: ${theme}; ${declareColors(theme === 'dark' ? 1 : 0)} }</style>`);

const hashOf = (script: string) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`;

export type Theme = 'light' | 'dark';

interface PageOptions {
  status?: number;
  layout?: 'step' | 'cards';
  /** The origins of the apps that show the page in a frame of their own, besides the server's. */
  framedBy?: readonly string[];
  /** Absent follows the system. */
  theme?: Theme;
  /** What stands above the title. */
  top?: Content;
  /** Styles of this page alone. */
  style?: string;
  /** The one script that the page may run. It reaches this server only. */
  script?: string;
}

/** One of the server's few plain pages: a step in the middle, or cards below each other. */
export function page(
  title: string,
  content: Content,
  { status = 200, layout = 'step', framedBy, theme, top, style, script }: PageOptions = {},
) {
  const { text } = markup`<!doctype html>
    <html lang="en">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width, initial-scale=1">
      <link rel="icon" href="data:image/svg+xml,${encodeURIComponent(MARK.text)}">
      <title>${title} · Quorvan</title>
      <style>${new Markup(STYLE)}</style>
      ${theme && declareTheme(theme)}
      ${style && markup`<style>${new Markup(style)}</style>`}
      <body class="${layout}">
        ${framedBy ? undefined : markup`<header><a href="/">${MARK}Quorvan</a></header>`}
        <main>${top}<h1>${title}</h1>${content}</main>
        ${script && markup`<script>${new Markup(script)}</script>`}
      </body>
    </html>`;
  const headers = {
    'content-type': 'text/html; charset=utf-8',
    'content-security-policy': `default-src 'none'; style-src 'unsafe-inline'; font-src data:; img-src data:; ${
      script ? `script-src ${hashOf(script)}; connect-src 'self'; ` : ''
    }frame-ancestors ${framedBy ? ["'self'", ...framedBy].join(' ') : "'none'"}`,
  };
  return new Response(text, { status, headers });
}
