/*
 * Renders the reCAPTCHA notice as one centred text with four links: Google's policy and terms,
 * then the app's own.
 */
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { QelText } from '@/components/qel/QelText';
import { externalUrls } from '@/lib/links/externalUrls';

const link = (text: string, address: string) => (
  <ExternalLinkText size="xsmall" link={address}>
    {text}
  </ExternalLinkText>
);

export function ReCaptchaDisclaimer() {
  // The quoted strings keep their outer spaces, which JSX would trim at a line break.
  return (
    <QelText size="xs" color="secondary" className="text-center">
      {"Protected by reCAPTCHA - Google's "}
      {link('Privacy Policy', externalUrls.googlePrivacyPolicy)} and {link('Terms', externalUrls.googleTerms)}
      {" apply. See Quorvan's "}
      {link('Privacy Policy', externalUrls.privacyPolicy)} and {link('Terms.', externalUrls.termsOfUse)}
    </QelText>
  );
}
