const SUBJECT = 'Join me on Quorvan';

export const ADVISOR_MAIL_BODY = [
  'Hi,',
  'I keep my household’s finances in Quorvan and would like to share them with you.',
  'Could you sign up for an advisor account? Then I can give you access.',
  'Thank you!',
].join('\n\n');

/** The address is whatever was typed, and must not add a recipient or change the text. */
export const getAdvisorMailLink = (address: string) =>
  `mailto:${encodeURIComponent(address)}?subject=${encodeURIComponent(SUBJECT)}&body=${encodeURIComponent(ADVISOR_MAIL_BODY)}`;
