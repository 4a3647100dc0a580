const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

const STYLE = `
  :root { color-scheme: light dark; font: 16px/1.5 system-ui, sans-serif; }
  body { margin: 0; background: light-dark(#f7f5f1, #151412); color: light-dark(#231f1a, #eeeeec); }
  main { max-width: 36rem; margin: 0 auto; padding: 1.5rem 1.25rem 3rem; }
  header { margin-bottom: 2rem; font: 500 1.25rem Georgia, serif; }
  header a { text-decoration: none; }
  h1 { margin: 0 0 0.5rem; font: 500 2rem/1.2 Georgia, serif; }
  h2 { margin: 0; font-size: 1.125rem; }
  p { margin: 0.5rem 0 0; overflow-wrap: anywhere; }
  a { color: light-dark(#a04311, #f2a672); }
  article { margin-top: 1rem; padding: 1.25rem; border-radius: 12px; background: light-dark(#fff, #22211f); }
  button { width: 100%; margin-top: 1rem; padding: 0.7rem 1.25rem; border: 0; border-radius: 8px; background: #b9531a; color: #fff;
    font: inherit; font-weight: 500; cursor: pointer; }
  button:hover { background: #a94914; }
  :focus-visible { outline: 2px solid light-dark(#b9531a, #f2a672); outline-offset: 2px; }
  label + label { margin-top: 0.75rem; }
  label { display: block; font-weight: 500; }
  input { display: block; box-sizing: border-box; width: 100%; margin-top: 0.25rem; padding: 0.6rem 0.75rem;
    border: 1px solid #8f887d; border-radius: 8px; background: none; font: inherit; font-weight: 400; }
  input[readonly] { border-color: transparent; background: light-dark(#f7f5f1, #151412); text-overflow: ellipsis; }
  [role='alert'] { color: light-dark(#c62a2f, #ff9592); }
  .quiet { color: light-dark(#655f56, #b5b3ad); font-size: 0.875rem; }
  .code { font-size: 1.75rem; font-weight: 600; letter-spacing: 0.15em; font-variant-numeric: tabular-nums; }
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

/** One of the server's few plain pages. They run no script. */
export function page(title: string, content: Content, status = 200) {
  const { text } = markup`<!doctype html>
    <html lang="en">
      <meta charset="utf-8">
      <meta name="viewport" content="width=device-width, initial-scale=1">
      <link rel="icon" href="data:,">
      <title>${title} · Quorvan</title>
      <style>${new Markup(STYLE)}</style>
      <main><header><a href="/">Quorvan</a></header><h1>${title}</h1>${content}</main>
    </html>`;
  const headers = {
    'content-type': 'text/html; charset=utf-8',
    'content-security-policy': "default-src 'none'; style-src 'unsafe-inline'; img-src data:; frame-ancestors 'none'",
  };
  return new Response(text, { status, headers });
}
