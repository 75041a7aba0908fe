/** Why a member hears of a post. `how` and `sure` are read by the post page when the action is tapped. */
export const postNotificationTemplate = `
<div class="postNotificationItem" data-type="{{ data.type }}" data-comment="{{ data.comment_id }}">
  <% if (data.from_user_avatar_src) { %>
    <%= ZELTO.y.userAvatar({
      user_avatar_src: data.from_user_avatar_src,
      user_id: data.from_user_id,
      display_user_name: data.from_user_name,
    }, 20, 20, "memberLink postNotifyAuthorImg") %>
  <% } %>
  <span class="postNotifyName"></span>
  <span class="postNotifyWhy"><%= why && why + "." %></span>
  <% if (data.comment_id) { %><span class="postNotifyDown" aria-hidden="true">&darr;</span><% } %>
  <span class="postNotifyWhat" data-how="{{ how }}" data-sure="{{ sure }}"><%= what %></span>
</div>`;
