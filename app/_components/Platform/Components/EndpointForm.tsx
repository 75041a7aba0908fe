/*
 * Asks for the endpoint of an app. Each change goes to the caller at once through onChange and is
 * also kept here, and sending the form hands the kept text to confirm.
 */
import Button from "app/_components/FormElements/Button";
import Input from "app/_components/FormElements/Input";
import { type FormEvent, useState } from "react";

interface Props {
  endpoint: string;
  onChange: (endpoint: string) => void;
  confirm: (endpoint: string) => void;
}

export default function EndpointForm({ endpoint, onChange, confirm }: Props) {
  const [typed, setTyped] = useState(endpoint);
  const submit = (event: FormEvent) => {
    // Without this the browser would send the form itself and load the page anew.
    event.preventDefault();
    confirm(typed);
  };
  return (
    <form onSubmit={submit}>
      <Input
        title="Enter desired endpoint"
        name="endpoint"
        type="text"
        value={endpoint}
        handleChange={({ target }) => {
          setTyped(target.value);
          onChange(target.value);
        }}
      />
      <Button>Set Endpoint</Button>
    </form>
  );
}
