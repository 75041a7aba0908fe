/*
 * Registers an AWS account in two stages that share one submit button. While `domains` is
 * undefined, a submit sends key and secret to be verified; the answer fills `domains`, which draws
 * the remaining fields and turns the next submit into the creation. Any edit of key or secret
 * leads back to the first stage. Each stage returns false to keep the dialog open, and after a
 * creation the list of accounts is loaded again.
 */
import { getPlatformAccounts } from "app/_actions/platformActions";
import Input from "app/_components/FormElements/Input";
import Permission, { type PermissionSelection } from "app/_components/FormElements/Permission";
import Select, { type SelectOption } from "app/_components/FormElements/Select";
import DialogForm from "app/_components/Modals/DialogForm";
import { Latest } from "app/_helpers/Latest";
import { requestOrThrow } from "app/_helpers/request";
import { failureText, ServiceError } from "app/_helpers/ServiceError";
import { useAppDispatch } from "app/_reducers/store";
import { type ChangeEvent, useEffect, useState } from "react";
import { refuse, sendChange } from "../Utils/sendChange";

interface VerifyReply {
  verified?: boolean;
  domains?: SelectOption[];
}

/**
 * Only a ServiceError carries an answer of the service. Any other failure gives undefined, which
 * `verify` treats as not verified.
 */
const bodyOf = (failure: unknown) =>
  failure instanceof ServiceError ? (failure.body as VerifyReply | undefined) : undefined;

const accountTypes = [{ key: "aws", label: "aws", value: "aws" }];

/** Key and secret are kept only here, and are gone when the dialog closes. */
export default function AccountForm() {
  const dispatch = useAppDispatch();
  const [name, setName] = useState("");
  const [keys, setKeys] = useState({ key: "", secret: "" });
  /** The domains that key and secret give access to; undefined until these are verified. */
  const [domains, setDomains] = useState<SelectOption[]>();
  const [domain, setDomain] = useState("");
  const [manageAccount, setManageAccount] = useState<PermissionSelection>();
  const [manageMiniApps, setManageMiniApps] = useState<PermissionSelection>();
  // Made once by the initialiser, so every check of this dialog goes through the same object and
  // closing the dialog can end the one under way.
  const [checks] = useState(() => new Latest());
  useEffect(() => () => checks.end(), [checks]);

  /** Checks key and secret. Always returns false, which keeps the form open for the fields that follow. */
  const verify = async (): Promise<false> => {
    const signal = checks.next();
    const options = { method: "POST", body: JSON.stringify(keys), signal };
    // Success and failure are brought into one shape, so that the steps below run for both.
    const { reply, refusal } = await requestOrThrow<VerifyReply | undefined>(
      "/verify_aws/1/platform.json",
      options,
    ).then(
      (reply) => ({ reply, refusal: "" }),
      // The service may refuse a request whose keys it has verified.
      (failure) => ({ reply: bodyOf(failure), refusal: failureText(failure) }),
    );
    // The keys were changed or the dialog was closed while waiting, so this answer must not touch
    // the state.
    if (signal.aborted) return false;
    const offered = reply?.domains ?? [];
    // A domain picked from an earlier list need not be in the new one.
    setDomain("");
    // Verified keys without domains give an empty list, not undefined: the further fields appear,
    // but `submit` stops at the missing domain.
    setDomains(reply?.verified ? offered : undefined);
    // Comes after the state is set, so a refusal with verified keys still brings up the further
    // fields.
    if (refusal) return refuse(refusal);
    return offered.length === 0 && refuse("Route53 domains needed for building applications.");
  };

  const create = async () => {
    // A permission that was not touched is undefined, and JSON.stringify leaves it out of the
    // body.
    const account = { ...keys, name, domain, manage_account: manageAccount, manage_mini_apps: manageMiniApps };
    const isCreated = await sendChange("/accounts/1/platform.json", { method: "POST", body: JSON.stringify(account) });
    if (isCreated) dispatch(getPlatformAccounts());
    return isCreated;
  };

  /** Changed keys have to be verified again, and an answer for the former ones no longer counts. */
  const changeKeys = ({ target }: ChangeEvent<HTMLInputElement>) => {
    checks.end();
    // The names of the two inputs must stay "key" and "secret", as they choose the field that is
    // replaced here.
    setKeys({ ...keys, [target.name]: target.value });
    setDomains(undefined);
  };
  const submit = async () => {
    if (!domains) return verify();
    if (!name) return refuse("Please enter a name.");
    return domain ? create() : refuse("Please select a domain.");
  };

  return (
    <DialogForm onSubmit={submit} submitLabel={domains ? "Create Account" : "Verify"}>
      <Select
        name="account_type"
        label="Account Type"
        placeholder="Select Account Type"
        options={accountTypes}
        value="aws"
      />
      <Input
        title="Account Name"
        name="acc_name"
        type="text"
        autoComplete="off"
        handleChange={({ target }) => setName(target.value)}
      />
      <Input title="AWS Access Key" name="key" type="text" autoComplete="off" handleChange={changeKeys} />
      <Input
        title="AWS Access Secret"
        name="secret"
        type="password"
        autoComplete="new-password"
        handleChange={changeKeys}
      />
      {domains && (
        <>
          <Select
            name="domain"
            title="Domain For Mini apps"
            aria-label="Domain For Mini apps"
            placeholder="Select From Route53"
            options={domains}
            value={domain}
            onChange={({ target }) => setDomain(target.value)}
          />
          <Permission title="Manage Account Permissions" onChange={setManageAccount} />
          <Permission title="Manage Mini Apps Permissions" onChange={setManageMiniApps} />
        </>
      )}
    </DialogForm>
  );
}
