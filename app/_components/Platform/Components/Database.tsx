/*
 * Shows how to reach one database as a box of read-only inputs, under a heading that names its
 * kind. It keeps no state: what it draws follows from its two props alone.
 */
import Container from "app/_components/FormElements/Container";
import ReadOnlyInput from "app/_components/FormElements/ReadOnlyInput";
import { InfoContainerStyle } from "app/_components/StyledComponents/InfoContainer";
import styled from "app/theme/styled";
import type { MiniAppDatabaseInfo } from "app/types/platform";

const Heading = styled.h3({ margin: "0 0 10px", fontSize: "0.8em", textTransform: "uppercase" });

interface Props {
  info?: MiniAppDatabaseInfo;
  type: "mysql" | "postgresql";
}

/** How to reach one database of an app. */
export default function Database({ info, type }: Props) {
  // Undefined and an object without keys both mean that there is nothing to show. Without the
  // second test, {} would draw the box with inputs that have no values.
  if (!info || Object.keys(info).length === 0) return null;
  return (
    <Container styles={InfoContainerStyle}>
      <Heading>{type} database</Heading>
      <ReadOnlyInput title="URL" value={info.database_url} />
      <ReadOnlyInput title="Port" value={info.database_port} />
      <ReadOnlyInput title="Username" value={info.username} />
      <ReadOnlyInput title="Password" type="password" value={info.password} />
      <ReadOnlyInput title="Database Name" value={info.database_name} />
    </Container>
  );
}
