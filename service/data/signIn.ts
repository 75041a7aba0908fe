/** An employee who may claim an account, found by the number on his contract. */
export interface EmployeeRecord {
  employee_id: string;
  /** MM/DD/YYYY */
  date_of_birth: string;
  account: "unclaimedUser" | "ssoUser" | "localUser";
}

export const createEmployees = (): EmployeeRecord[] => [
  { employee_id: "E100", date_of_birth: "07/04/1990", account: "unclaimedUser" },
  { employee_id: "E200", date_of_birth: "02/11/1984", account: "ssoUser" },
  { employee_id: "E300", date_of_birth: "10/23/1979", account: "localUser" },
];

/** A link for a new password can be used once. */
export interface PasswordToken {
  token: string;
  user_id: number;
  used: boolean;
}

export const createPasswordTokens = (): PasswordToken[] => [
  { token: "T1", user_id: 9, used: false },
  { token: "T0", user_id: 9, used: true },
];

export interface AppSite {
  app_name: string;
  /** Host without scheme. */
  domain_name: string;
}

/** Which apps belong to an e-mail address; an address that is not here has none. */
export function createAppSites(): Map<string, AppSite[]> {
  const acme = (): AppSite => ({ app_name: "Acme", domain_name: "acme.test" });
  return new Map([
    ["one@apps.test", [acme()]],
    ["two@apps.test", [acme(), { app_name: "Beta", domain_name: "beta.test" }]],
  ]);
}
