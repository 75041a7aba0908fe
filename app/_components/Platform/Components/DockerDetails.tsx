/*
 * Draws a cheat sheet for an app's container: links to the manuals, then the commands in the order
 * of the work, from login and pull through run and commit to push. The one input is the
 * container's address, which is written into the commands that need it, so that members can copy
 * these as they stand. Links go through one small component that looks addresses up by a short
 * key.
 */
import Container from "app/_components/FormElements/Container";
import HorizontalLine from "app/_components/FormElements/HorizontalLine";
import Pre from "app/_components/FormElements/Pre";
import ReadOnlyInput from "app/_components/FormElements/ReadOnlyInput";
import { InfoContainerStyle, InnerInfoContainer } from "app/_components/StyledComponents/InfoContainer";
import { openAddress } from "app/_helpers/addresses";
import styled from "app/theme/styled";
import type { ReactNode } from "react";

/**
 * The keys double as the type of PageLink's page, so a link to a key that is missing here fails
 * the type check. The docker address is also shown as the text of its link, so both change
 * together.
 */
const pages = {
  docker: "https://docs.docker.com/",
  installAws: "https://docs.aws.amazon.com/cli/latest/userguide/getting-started-install.html",
  installDocker: "https://docs.docker.com/engine/install/",
  configureAws: "https://docs.aws.amazon.com/cli/latest/userguide/cli-chap-configure.html",
};

/**
 * Container addresses are long and have no blanks, so they may break anywhere; otherwise they
 * would stick out of the column on a narrow screen.
 */
const Column = styled.div({ width: 400, maxWidth: "100%", overflowWrap: "anywhere" });
const Heading = styled.h3({ margin: "0 0 10px", fontSize: "1em", textTransform: "uppercase" });
/**
 * Takes away the look of a button, so that the link runs along in a sentence with the font and
 * colour of the text around it.
 */
const Link = styled.button({
  padding: 0,
  border: 0,
  background: "none",
  color: "inherit",
  font: "inherit",
  textAlign: "left",
  textDecoration: "underline",
  overflowWrap: "anywhere",
  cursor: "pointer",
});

/**
 * It is a button that calls openAddress, not an anchor with an address. The role tells screen
 * readers that it leads to a page, and type="button" keeps it from sending a form around it.
 */
function PageLink({ page, children }: { page: keyof typeof pages; children: ReactNode }) {
  return (
    <Link type="button" role="link" onClick={() => openAddress(pages[page])}>
      {children}
    </Link>
  );
}

/** How to work with an app's container from the command line. */
export default function DockerDetails({ info: { ecr_url } }: { info: { ecr_url: string } }) {
  // Takes what stands before the first slash: "host/team/app" gives "host", and an address without
  // a slash stays whole. The login command needs just this registry host, while pull, commit and
  // push name the full address.
  const [registryHost] = ecr_url.split("/");
  // In the commands, names in single braces such as {container_id} are for the member to fill in.
  // They stand inside strings, because JSX would take bare braces for code. Just the ${...} parts
  // are filled in here. Some values belong together: run maps port 8081 of the computer to port 80
  // of the container, the one that commit exposes, and pull and commit both use the tag "latest",
  // which Docker also assumes for the push without a tag.
  return (
    <Column>
      <ReadOnlyInput title="Container URL" value={ecr_url} />
      <HorizontalLine />
      <Heading>Docker Information</Heading>
      <Container styles={InfoContainerStyle}>
        <InnerInfoContainer>
          The following is a simple cheat sheet for working with docker containers that will help when developing with
          them. For full details and documentation about docker please visit{" "}
          <PageLink page="docker">{pages.docker}</PageLink>
        </InnerInfoContainer>
      </Container>
      <p>
        Two main command line tools will be needed for interfacing with ECR (The container registry with AWS) and the
        docker containers.
      </p>
      <div>
        <PageLink page="installAws">Install AWS CLI</PageLink>
      </div>
      <div>
        <PageLink page="installDocker">Install Docker CE CLI</PageLink>
      </div>
      <p>Set up your AWS cli keys and log in so that you can access your docker containers.</p>
      <p>
        Configure aws keys for your cli ( <PageLink page="configureAws">Configure AWS CLI</PageLink> ) :
      </p>
      <Pre>aws configure</Pre>
      <p>Login to ECR for images for AWS 1.x CLI:</p>
      <Pre>$(aws ecr get-login --no-include-email --region us-east-1)</Pre>
      <p>Login to ECR for images for AWS 2.x CLI:</p>
      <Pre>{`aws --region us-east-1 ecr get-login-password | docker login --username AWS --password-stdin ${registryHost}`}</Pre>
      <p>Pull down the container:</p>
      <Pre>{`docker pull ${ecr_url}:latest`}</Pre>
      <p>See images on your machine. This will give you the image ids:</p>
      <Pre>docker images</Pre>
      <p>
        Running an image and attaching code to an instance for testing and developing on. This will map to
        "localhost:8081" use a different port if that is already in use on your local computer:
      </p>
      <Pre>{"docker run -p 8081:80 -v {local_code_folder}:{folder_inside_container} -d -t {image_id}"}</Pre>
      <p>
        See containers running on your system after you told an image to run (this will give you the container ids):
      </p>
      <Pre>docker ps</Pre>
      <p>
        Bash into the container (if you prefer to update the docker container directly instead of mounting a virtual
        drive / copying files in):
      </p>
      <Pre>{"docker exec -it {container_id} bash"}</Pre>
      <p>
        Copy files into the container (this is very useful for copying changes into your container from your local
        machine so you can update the state of that container in the cloud)
      </p>
      <Pre>{"docker cp ~/{local_code_folder}/. {container_id}:/{folder_inside_container}/"}</Pre>
      <p>
        These docker images are created without Dockerfiles. So when commiting you need to tell the docker container to
        expose its server port and run apache in the forground. Create a new image from a container that is running:
      </p>
      <Pre>{`docker commit --change='CMD /root/run_apache.sh' -c "EXPOSE 80"  {container_id} ${ecr_url}:latest`}</Pre>
      <p>Pushing your newly commited images code to ECR so that you can deploy all the changes:</p>
      <Pre>{`docker push ${ecr_url}`}</Pre>
      <p>Stop container:</p>
      <Pre>{"docker stop {container_id}"}</Pre>
    </Column>
  );
}
