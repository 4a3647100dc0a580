/*
 * Declares the routes for signing in, signing up, passwords and the lock screens. Each one pairs a
 * screen with its name and appearance. The screens are loaded through dynamic imports, so they can
 * import their target routes from here without forming a cycle of static imports. What is handed
 * to push or showModal becomes the screen's props.
 */
import { createNavigationRoute } from '@/navigation/createNavigationRoute';
import { lazyScreen } from '@/navigation/lazyScreen';
import { disableGestures, hideHeader } from '@/navigation/presets';

/**
 * Spread first in the routes below, so a route can still override either value. The two routes
 * with a token in their path set only the bar style and leave the background out.
 */
const WHITE = { navBarStyle: 'white', backgroundColor: 'background.primary' } as const;

export const WelcomeScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./welcome/WelcomeScreen').then((m) => m.WelcomeScreen)),
  { ...WHITE, routeName: 'WelcomeScreen' },
);

export const BlockSignupScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./welcome/BlockSignupScreen').then((m) => m.BlockSignupScreen)),
  { ...WHITE, routeName: 'BlockSignupScreen' },
);

/**
 * ResetPasswordScreen navigates to this route by the string 'Login', so a change of routeName has
 * to be made there too. The username prop is optional, since some callers have no address to hand
 * over.
 */
export const LoginScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./signIn/LoginScreen').then((m) => m.LoginScreen)),
  { ...WHITE, routeName: 'Login', path: 'sign-in', title: 'Sign in' },
);

/**
 * Has no path, as do the other two code screens: they need the address and password that were just
 * typed, and these come only from the screen before.
 */
export const TotpLoginScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./signIn/TotpLoginScreen').then((m) => m.TotpLoginScreen)),
  { ...WHITE, routeName: 'TotpLogin', title: 'Log in' },
);

export const RecoveryCodeLoginScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./signIn/RecoveryCodeLoginScreen').then((m) => m.RecoveryCodeLoginScreen)),
  { ...WHITE, routeName: 'RecoveryCodeLogin', title: 'Log in' },
);

export const LoginEmailOTPScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./signIn/LoginEmailOTPScreen').then((m) => m.LoginEmailOTPScreen)),
  { ...WHITE, routeName: 'LoginEmailOTP', title: 'Sign in' },
);

export const BotCheckScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./botCheck/BotCheckScreen').then((m) => m.BotCheckScreen)),
  { ...WHITE, routeName: 'BotCheck', title: 'Security check', ipadModalSize: 'small' },
);

export const ForgotPasswordScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./password/ForgotPasswordScreen').then((m) => m.ForgotPasswordScreen)),
  { ...WHITE, routeName: 'ForgotPassword', title: 'Forgot password' },
);

/**
 * Keeps the title of the reset flow, because ForgotPasswordScreen leads here when the account
 * signs in with providers.
 */
export const AuthContinueScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./providers/AuthContinueScreen').then((m) => m.AuthContinueScreen)),
  { ...WHITE, routeName: 'AuthContinueScreen', title: 'Forgot password' },
);

/**
 * Takes a function, onConfirm, among its props, so it has to be opened from code and couldn't be
 * restored from a URL.
 */
export const AuthConfirmationScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./providers/AuthConfirmationScreen').then((m) => m.AuthConfirmationScreen)),
  { ...WHITE, routeName: 'AuthConfirmationScreen', title: 'Create an account' },
);

/**
 * Opened as a modal with an onToken function, so it has no path either.
 */
export const ProviderStandInScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./providers/ProviderStandInScreen').then((m) => m.ProviderStandInScreen)),
  { ...WHITE, routeName: 'ProviderStandIn', title: 'Choose an account', ipadModalSize: 'small' },
);

export const EmailRegisterScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./signUp/EmailRegisterScreen').then((m) => m.EmailRegisterScreen)),
  { ...WHITE, routeName: 'SignupEmail' },
);

export const CodeScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./signUp/CodeScreen').then((m) => m.CodeScreen)),
  { ...WHITE, routeName: 'SignupVerifyEmail' },
);

export const PasswordScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./signUp/PasswordScreen').then((m) => m.PasswordScreen)),
  { ...WHITE, routeName: 'SignupCreatePassword' },
);

/**
 * Reached by a path of its own, like the reset route below, and not through WHITE.
 */
export const CreatePasswordScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./password/CreatePasswordScreen').then((m) => m.CreatePasswordScreen)),
  { navBarStyle: 'white', routeName: 'CreatePassword', path: 'password/create/:token', title: 'Create password' },
);

/**
 * The :token segment supplies the screen's token prop: password/reset/abc opens it with 'abc'. The
 * segment's name has to stay equal to the prop's name.
 */
export const ResetPasswordScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./password/ResetPasswordScreen').then((m) => m.ResetPasswordScreen)),
  { navBarStyle: 'white', routeName: 'ResetPassword', path: 'password/reset/:token', title: 'Reset Password' },
);

/**
 * Without a header and gestures there is no back button or swipe that leads past this screen; the
 * way on has to come from the screen itself. The same holds for LocalAuthRoute.
 */
export const SessionEndedScreenRoute = createNavigationRoute(
  lazyScreen(() => import('./lock/SessionEndedScreen').then((m) => m.SessionEndedScreen)),
  { ...WHITE, routeName: 'SessionEnded', options: { ...hideHeader, ...disableGestures } },
);

export const LocalAuthRoute = createNavigationRoute(
  lazyScreen(() => import('./lock/LocalAuthScreen').then((m) => m.LocalAuthScreen)),
  { ...WHITE, routeName: 'LocalAuthRoute', options: { ...hideHeader, ...disableGestures } },
);
