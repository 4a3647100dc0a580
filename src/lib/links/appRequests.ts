type Handlers = {
  openLogin: () => void;
  /** Follows one of the app's own links. */
  openLink: (url: string) => void;
};

let handlers: Handlers | undefined;

/** What the clients ask of navigation, which they may not import. Start-up connects the two. */
export const appRequests = {
  connect(next: Handlers) {
    handlers = next;
  },
  openLogin: () => handlers?.openLogin(),
  openLink: (url: string) => handlers?.openLink(url),
};
