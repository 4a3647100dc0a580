/*
 * Shows the consent line with links to the terms and the privacy policy; its texts stand in braces
 * because JSX would drop the line break and the blanks at the edges.
 */
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { QelText } from '@/components/qel/QelText';
import { externalUrls } from '@/lib/links/externalUrls';

export function TermsAndConditions() {
  return (
    <QelText size="xs" color="secondary" className="text-center">
      {'By creating an account, you agree to our\n'}
      <ExternalLinkText size="xsmall" link={externalUrls.termsOfUse}>
        Terms of Use
      </ExternalLinkText>
      {' and '}
      <ExternalLinkText size="xsmall" link={externalUrls.privacyPolicy}>
        Privacy Policy
      </ExternalLinkText>
      .
    </QelText>
  );
}
