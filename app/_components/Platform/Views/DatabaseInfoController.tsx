/*
 * Shows the credentials of an app's MySQL and PostgreSQL databases below each other, handing each
 * record, which may be undefined, to its own `Database`.
 */
import type { MiniAppMetadata } from "app/types/platform";
import Database from "../Components/Database";

interface Props {
  databases: Pick<MiniAppMetadata, "mysql_database_info" | "postgresql_database_info">;
}

export default function DatabaseInfoController({ databases }: Props) {
  return (
    <div style={{ width: 400, maxWidth: "100%" }}>
      <Database info={databases.mysql_database_info} type="mysql" />
      <Database info={databases.postgresql_database_info} type="postgresql" />
    </div>
  );
}
