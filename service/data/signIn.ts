import type { AppSite } from "../../app/types/signIn.ts";

/** Somebody on the staff list, found by the number on their contract. */
export interface EmployeeRecord {
  employee_id: string;
  name: string;
  /** MM/DD/YYYY */
  date_of_birth: string;
  /** Missing until the employee has claimed an account. */
  user_id?: number;
}

export const createEmployees = (): EmployeeRecord[] => [
  { employee_id: "E100", name: "Emma Hart", date_of_birth: "07/04/1990" },
  { employee_id: "E200", name: "Sam Saml", date_of_birth: "02/11/1984", user_id: 19 },
  { employee_id: "E300", name: "Hannah Cole", date_of_birth: "10/23/1979", user_id: 22 },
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

/** The apps in which an e-mail address is registered. An address that is not here has none. */
export function createAppSites(): Map<string, AppSite[]> {
  const acme = (): AppSite => ({ app_name: "Acme", domain_name: "acme.test" });
  return new Map([
    ["one@apps.test", [acme()]],
    ["two@apps.test", [acme(), { app_name: "Beta", domain_name: "beta.test" }]],
  ]);
}
