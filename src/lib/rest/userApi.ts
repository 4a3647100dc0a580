/*
 * Builds the calls for signing in, signing up and looking after the user's own account on top of a
 * REST client that is passed in. Those that work without a session go through one helper that sets
 * `skipAuth`; the others go out in the name of whoever is signed in. Nothing is kept here, so a
 * record or token in an answer is for the caller to store. Sign-up by email runs in steps: an
 * address, then a code for it, then the same code with a password, which brings back the user
 * record.
 */
import type { UserState } from '@/state/user/slice';

import type { QuorvanRestApi } from './QuorvanRestApi';

/** The user as the backend answers it, which the `user` slice takes unchanged. */
export type UserRecord = Partial<UserState> & Pick<UserState, 'id' | 'external_id' | 'email' | 'name'>;

export type AuthProvider = 'apple' | 'google';

/** One attempt carries at most one of the four proofs. */
export type LoginCredentials = {
  username: string;
  password: string;
  totp?: string;
  recovery_code?: string;
  email_otp?: string;
  captcha_token?: string;
};

export type UserAttributionData = { signup_apps_flyer_id?: string; anonymous_id?: string; device_id?: string };

export type ProviderPayload = {
  idToken: string;
  /** Creates the account at once when the address has none. */
  skipConfirmation?: boolean;
  /** Apple tells the name only at the first sign-in. */
  user?: { name?: string };
  trusted_device?: boolean;
  client_platform?: string;
};

/**
 * Spread after the credentials in `login`, so a flag here wins over a field of the same name.
 * Sign-in through a provider doesn't send them: its payload has a `trusted_device` of its own.
 */
const LOGIN_CAPABILITIES = {
  supports_mfa: true,
  supports_recaptcha: true,
  trusted_device: true,
  supports_email_otp: true,
};

/** The backend's identity calls. Each rejects with an `APIError`. */
export function getUserApi({ get, post, patch }: QuorvanRestApi) {
  /** A call that needs no sign-in sends no token, so its refusal can't sign anyone out. */
  const postAnonymously = <T = void>(path: string, data: object) => post<T>(path, { data, skipAuth: true });

  return {
    login: (credentials: LoginCredentials) =>
      postAnonymously<UserRecord>('/auth/login/', { ...credentials, ...LOGIN_CAPABILITIES }),

    // Goes out with the session's token, unlike the login, so it has to be sent while that token
    // is still at hand.
    logout: () => post<void>('/auth/logout/'),

    getUser: () => get<UserRecord>('/users/me/'),

    updateUser: (data: Partial<Pick<UserState, 'name' | 'timezone' | 'birthday'>>) =>
      patch<UserRecord>('/users/me/', { data }),

    /** The answer carries a new token. */
    changePassword: (data: { current_password: string; new_password: string; confirm_password: string }) =>
      post<UserRecord>('/auth/password/change/', { data }),

    resetPassword: (data: { token: string; new_password: string; confirm_password?: string }) =>
      postAnonymously('/auth/password/reset/', data),

    sendForgotPasswordEmail: (data: { email: string }) =>
      postAnonymously<{ available_external_providers?: AuthProvider[] }>('/auth/password/forgot/', data),

    sendCreatePasswordEmail: () => post<void>('/auth/password/create/'),

    createUnverifiedUser: (data: {
      email: string;
      userAttributionData?: UserAttributionData;
      createVerification: boolean;
    }) => postAnonymously('/auth/signup/', data),

    createVerification: (email: string) => postAnonymously('/auth/signup/resend/', { email }),

    verifyEmail: (data: { email: string; code: string }) => postAnonymously('/auth/signup/verify/', data),

    // Takes the code once more, so the caller has to hold on to it after `verifyEmail`, which
    // resolves with nothing.
    verifyUser: (
      email: string,
      code: string,
      password: string,
      name?: string,
      timezone?: string,
      userAttributionData?: UserAttributionData,
    ) =>
      postAnonymously<UserRecord>('/auth/signup/finish/', {
        email,
        code,
        password,
        name,
        timezone,
        userAttributionData,
      }),

    // The provider becomes part of the path: 'apple' posts to `/auth/providers/apple/`. The
    // payload's fields lie at the top of the body, the attribution data under a key of its own.
    authenticateUserWithProvider: (
      provider: AuthProvider,
      payload: ProviderPayload,
      userAttributionData?: UserAttributionData,
    ) =>
      postAnonymously<UserRecord & { exists: boolean; is_new: boolean }>(`/auth/providers/${provider}/`, {
        ...payload,
        userAttributionData,
      }),

    generateMagicLinkToken: (data: { sendEmail: boolean }) => post<{ token: string }>('/auth/magic-link/', { data }),

    // The key travels in a header. Whoever repeats the same change has to pass the same key again,
    // or the server takes it for another request.
    createEmailUpdateVerification: (newEmail: string, password: string, idempotencyKey: string) =>
      post<void>('/users/me/email/', {
        data: { new_email: newEmail, current_password: password },
        extraHeaders: { 'Idempotency-Key': idempotencyKey },
      }),

    resendEmailUpdateVerification: () => post<void>('/users/me/email/resend/'),

    verifyNewEmail: (data: { newEmail: string; code: string }) => post<void>('/users/me/email/verify/', { data }),

    logAppLoadedOnBackend: () => post<void>('/users/me/app-loaded/'),
  };
}

export type UserApi = ReturnType<typeof getUserApi>;
