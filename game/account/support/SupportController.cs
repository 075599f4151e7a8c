namespace Vantrel.Game;

[Page(PageNames.Support, "Support", Icon.Lifebuoy)]
public sealed record ToSupport : Route;

/// <summary>The page on which managers ask the people who run the server for help, and follow what they have asked.</summary>
public sealed class SupportController : BaseController<SupportView, ToSupport>
{
    protected override void Start()
    {
        // on the manager's own machine, there is nobody else who could call back
        View.Number.Active = Game.Device.OpenAccount == null;
        View.Submit.Pressed = () => Run(Ask);
        View.Picture.Pressed = () => Run(ChoosePicture);
        string about = KeepUnsent(() => View.Topic < 0 ? "" : SupportView.Topics[View.Topic].Name, "support_topic");
        View.Choose(Array.FindIndex(SupportView.Topics, topic => topic.Name == about));
        KeepUnsent(View.Issue, "support");
        KeepUnsent(View.Number, "support_number");
        LoadTickets();
    }

    async Task ChoosePicture()
    {
        if (await Page.Screen!.Result(Game.Device.ChoosePicture()) is not { } path) View.Attached = null;
        else if (path == "") Game.Dialogs.ShowToast("Your desktop has no way to choose a file.");
        else if (await Page.Screen!.Result(Task.Run(() => PictureFile.Read(path))) is { } picture) View.Attached = picture;
        else Game.Dialogs.ShowToast("This picture can't be read.");
    }

    void LoadTickets() => Load(View.Tickets, ApiHelper.GetUserActiveQueries(), data =>
    {
        View.Show(data);
        foreach (var card in View.Cards)
        {
            card.Chat.Pressed = () => Game.Go(new ToChat(card.Ticket.ChatBoxId, "Support"));
            card.Resolve.Pressed = () => Run(async () =>
            {
                if (await Request(ApiHelper.MarkUserActiveQueryResolved(card.Ticket.Id)) != null) LoadTickets();
            });
        }
    });

    async Task Ask()
    {
        if (View.Topic < 0)
        {
            Game.Dialogs.ShowToast(Refusals.NoIssueType);
            return;
        }
        if (IsMissing(View.Issue, Refusals.NoIssue)) return;
        var answer = await Request(
            ApiHelper.RecordUserQuery(Game.Account.Device, SupportView.Topics[View.Topic].Name, View.Number.Text, View.Issue.Text), file: View.Attached);
        if (answer == null) return;
        Game.Dialogs.ShowToast(answer);
        (View.Issue.Text, View.Number.Text, View.Attached) = ("", "", null);
        View.Choose(-1);
        View.Views.Choose(1);
        LoadTickets();
    }
}
