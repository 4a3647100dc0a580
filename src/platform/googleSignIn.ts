type GoogleClientIds = { webClientId: string; iosClientId: string };

export interface GoogleSignIn {
  isSupported(clientIds: GoogleClientIds): Promise<boolean>;
  /** The identity token, or nothing when the person cancels. */
  signIn(clientIds: GoogleClientIds): Promise<string | undefined>;
  /** Makes Google ask for the account again next time. */
  revoke(clientIds: GoogleClientIds): Promise<void>;
}

/** Loaded at first use: the library throws as it loads in a build without its native part. */
async function load({ webClientId, iosClientId }: GoogleClientIds) {
  const { GoogleSignin } = await import('@react-native-google-signin/google-signin');
  GoogleSignin.configure({ webClientId, iosClientId: iosClientId || undefined });
  return GoogleSignin;
}

export const googleSignIn: GoogleSignIn = {
  isSupported: (clientIds) =>
    load(clientIds)
      .then((google) => google.hasPlayServices({ showPlayServicesUpdateDialog: false }))
      .catch(() => false),
  async signIn(clientIds) {
    const google = await load(clientIds);
    const answer = await google.signIn();
    if (answer.type === 'cancelled') return undefined;
    if (!answer.data.idToken) throw new Error('Google gave no identity token.');
    return answer.data.idToken;
  },
  async revoke(clientIds) {
    const google = await load(clientIds);
    if (!google.hasPreviousSignIn()) return;
    await google.revokeAccess().finally(() => google.signOut());
  },
};
