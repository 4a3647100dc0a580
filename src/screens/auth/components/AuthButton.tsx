/*
 * Draws a sign-in button with the provider's mark on top of the shared SignupButton. The mark
 * follows from the provider, `pending` becomes the loading state, and the remaining props pass
 * straight through.
 */
import type { StyleProp, ViewStyle } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { Icon } from '@/components/kit/media/Icon';
import type { AuthProvider } from '@/lib/rest/userApi';
import { SignupButton } from './SignupButton';

/** The four arcs of the "G", in the colours that Google asks for on a sign-in button. */
const GOOGLE_ARCS = [
  ['#EA4335', 'M2.19 5.04A6.52 6.52 0 0 1 12.36 3.15'],
  ['#FBBC05', 'M2.19 10.96A6.52 6.52 0 0 1 2.19 5.04'],
  ['#34A853', 'M12.1 13.07A6.52 6.52 0 0 1 2.19 10.96'],
  ['#4285F4', 'M8 8H14.52A6.52 6.52 0 0 1 12.1 13.07'],
] as const;

function GoogleMark() {
  // The arcs have radius 6.52 and a stroke of 2.9, so their outer edge lies at 6.52 + 1.45 = 7.97,
  // just inside the 16-unit box.
  return (
    <Svg width={16} height={16} viewBox="0 0 16 16" aria-hidden>
      {GOOGLE_ARCS.map(([color, path]) => (
        <Path key={color} d={path} stroke={color} strokeWidth={2.9} fill="none" />
      ))}
    </Svg>
  );
}

interface AuthButtonProps {
  provider: AuthProvider;
  text: string;
  pending?: boolean;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
  onPress?: () => void;
}

export function AuthButton({ provider, text, pending, ...props }: AuthButtonProps) {
  // Any provider other than 'google' gets the Apple mark, so a further provider needs a case of
  // its own here.
  const mark = provider === 'google' ? <GoogleMark /> : <Icon name="apple" size={16} color="content.primary" />;
  return (
    <SignupButton variant="default" icon={mark} isLoading={pending} {...props}>
      {text}
    </SignupButton>
  );
}
