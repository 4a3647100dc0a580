import type { ComponentProps } from 'react';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { biometrics } from '@/lib/auth/biometrics';
import { useBiometric } from '@/lib/hooks/useBiometric';
import { showAlert } from '@/platform/alert';

type Props = Omit<ComponentProps<typeof SettingsToggle>, 'onValueChange'> & { onChange: (value: boolean) => void };

/** The switch of the app lock, on a device that has one. It turns itself off again while no biometric is set up. */
export function BiometricToggle({ onChange, ...props }: Props) {
  const { name, deviceHasLocalAuth, deviceHasFaceId } = useBiometric();
  if (!deviceHasLocalAuth) return null;

  async function change(value: boolean) {
    onChange(value);
    const isEnrolled = await biometrics.isEnrolled().catch(() => false);
    if (isEnrolled || !value) return;
    showAlert(`You are not currently enrolled in ${name}.`, 'Please enroll in the Settings app.');
    onChange(false);
  }

  return (
    <SettingsToggle
      text={`Use ${name}`}
      iconName={deviceHasFaceId ? 'face-id' : 'touch-id'}
      {...props}
      onValueChange={(value) => void change(value)}
    />
  );
}
