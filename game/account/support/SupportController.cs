namespace Vantrel.Game;

[Page(PageNames.Support, "Support", Icon.Lifebuoy)]
public sealed record ToSupport : Route;

/// <summary>
/// The page on which managers ask the people who run the server for help, and follow their earlier questions.
/// </summary>
public sealed class SupportController : BaseController<SupportView, ToSupport>
{
    protected override void OnStart()
    {
        // the phone number is for calling the manager back, which nobody can do if the server runs on the manager's own
        // machine
        View.Number.Active = Game.Device.SignInByEmail == null;
        View.Submit.Pressed = () => Run(SendQuestion);
        View.PictureButton.Pressed = () => Run(ChoosePicture);
        string about = PersistDraft(
            () => View.TopicIndex < 0 ? "" : SupportView.Topics[View.TopicIndex].Name,
            "support_topic"
        );
        View.SelectTopic(Array.FindIndex(SupportView.Topics, topic => topic.Name == about));
        PersistDraft(View.Issue, "support");
        PersistDraft(View.Number, "support_number");
        LoadTickets();
    }

    async Task ChoosePicture()
    {
        if (await RootView.Screen!.WaitFor(Game.Device.ChoosePicture()) is not { } path)
            View.Attachment = null;
        else if (path == "")
            Game.Dialogs.ShowToast("You can't add pictures on this desktop.");
        else if (await RootView.Screen!.WaitFor(Task.Run(() => PictureFile.Read(path))) is { } picture)
            View.Attachment = picture;
        else
            Game.Dialogs.ShowToast("This picture can't be opened. Please choose another one.");
    }

    void LoadTickets() => Load(View.Tickets, ApiHelper.GetSupportQuestions(), data =>
        {
            View.Show(data);
            foreach (var card in View.TicketCards)
            {
                card.ChatButton.Pressed = () => Game.Go(new ToChat(card.Ticket.ChatBoxId, "Support"));
                card.ResolveButton.Pressed = () =>
                    Run(async () =>
                    {
                        if (await Request(ApiHelper.ResolveSupportQuestion(card.Ticket.Id)) != null)
                            LoadTickets();
                    });
            }
        });

    async Task SendQuestion()
    {
        if (View.TopicIndex < 0)
        {
            Game.Dialogs.ShowToast(Refusals.NoIssueType);
            return;
        }
        if (WarnIfEmpty(View.Issue, Refusals.NoIssue))
            return;
        var answer = await Request(
            ApiHelper.SubmitSupportQuestion(
                Game.Account.DeviceForm,
                SupportView.Topics[View.TopicIndex].Name,
                View.Number.Text,
                View.Issue.Text
            ),
            file: View.Attachment
        );
        if (answer == null)
            return;
        Game.Dialogs.ShowToast(answer);
        View.Issue.Text = "";
        View.Number.Text = "";
        View.Attachment = null;
        View.SelectTopic(-1);
        View.Tabs.Select(1);
        LoadTickets();
    }
}
