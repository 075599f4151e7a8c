/*
 * Offers the actions that suit one forum comment. The buttons and links take their visibility from
 * the comment and the two flags when the menu is created, so later changes to the comment don't
 * alter them. Build then arranges them below the author's details. No press is handled here: the
 * fields are public so that the code that opens the menu can attach the actions.
 */
namespace Vantrel.Game;

/// <summary>A menu for a comment in the forum, with which the manager can reply to it, edit it or report it.</summary>
public sealed class CommentMenuView(ForumComment comment, bool canAnswer, bool isOwn) : PopupView
{
    public readonly Button AnswerButton = new("Answer") { Icon = Icon.Reply, Active = canAnswer };
    /// <summary>
    /// Follows the comment's own edit permission, not isOwn, so the two may differ.
    /// </summary>
    public readonly Button ChangeButton = new("Edit") { Icon = Icon.Pencil, Active = comment.CanCurrentUserEdit };
    public readonly Button ClubButton = new("See the club", ButtonKind.Secondary)
    {
        Icon = Icon.ShieldHalfFull,
        Small = true,
        Active = comment.User.TeamId > 0 && !isOwn,
    };
    /// <summary>
    /// Starts hidden, and nothing in this class shows it.
    /// </summary>
    public readonly Button SharedButton = new("View shared item", ButtonKind.Secondary)
    {
        Icon = Icon.Eye,
        Small = true,
        Active = false,
    };
    public readonly Link LikersLink = new("Who likes it") { Active = comment.LikesCount > 0 };
    /// <summary>
    /// After a report, the link stays visible but disabled, as confirmation. It is hidden on the
    /// manager's own comment, or if the author's team ID is 0 or less.
    /// </summary>
    public readonly Link ReportLink = new(comment.HasCurrentUserReportedSpam ? "Reported" : "Report this answer")
    {
        Enabled = !comment.HasCurrentUserReportedSpam,
        Active = !isOwn && comment.User.TeamId > 0,
    };

    protected override Node Build()
    {
        var user = comment.User;
        var names = new Column
        {
            Grow = 1,
            Gap = Space.Tiny,
            Children = [new Label(user.DisplayName, TextStyles.Name), new Label(user.TeamName, TextStyles.Note)],
        };
        var author = new Row { Gap = Space.Large, Children = [new ManagerFace(user.ProfilePictureUrl, 110), names] };
        var contents = new Column
        {
            Gap = Space.Medium,
            Children =
            [
                author,
                AnswerButton,
                ChangeButton,
                ClubButton,
                SharedButton,
                new Row { Children = [ReportLink, new Spacer(), LikersLink] },
            ],
        };
        return new Dialog(contents);
    }
}
