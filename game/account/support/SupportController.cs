/*
 * Runs a form for new questions next to a list of earlier ones. OnStart restores the saved drafts
 * and loads the list, and the list is loaded again after a question has been sent or resolved, so
 * that it shows the server's state. Requests that bring no answer leave the form and the list as
 * they are.
 */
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
        // only a server on the manager's own machine lets them sign in without a password
        bool isServerRemote = Game.Device.SignInByEmail == null;
        // the phone number is for calling the manager back, which only the people who run a remote server can do
        View.Number.Active = isServerRemote;
        View.Submit.Pressed = () => Run(SendQuestion);
        View.PictureButton.Pressed = () => Run(ChoosePicture);
        string savedTopic = PersistDraft(() => View.TopicName, "support_topic");
        // The draft keeps the topic's name, not its position, so it still finds the right one if
        // the order of topics changes. An unknown name gives -1.
        View.SelectTopic(Array.FindIndex(SupportView.Topics, topic => topic.Name == savedTopic));
        PersistDraft(View.Issue, "support");
        PersistDraft(View.Number, "support_number");
        LoadTickets();
    }

    async Task ChoosePicture()
    {
        string? path = await RootView.Screen!.WaitFor(Game.Device.ChoosePicture());
        // There are three outcomes: null removes the current attachment, an empty path means that
        // this device can't choose pictures and keeps it, and any other path is read.
        if (path == null)
        {
            View.Attachment = null;
            return;
        }
        bool canChoose = path != "";
        if (!canChoose)
        {
            Game.Dialogs.ShowToast("You can't add pictures on this desktop.");
            return;
        }
        // Reading and scaling can take a while, so they run on a background thread. If they fail,
        // an earlier attachment stays.
        var picture = await RootView.Screen!.WaitFor(Task.Run(() => PictureFile.Read(path)));
        if (picture == null)
            Game.Dialogs.ShowToast("This picture can't be opened. Please choose another one.");
        else
            View.Attachment = picture;
    }

    void LoadTickets() => Load(View.Tickets, ApiHelper.GetSupportQuestions(), ShowTickets);

    void ShowTickets(SupportData data)
    {
        View.Show(data);
        // Loading again needs this loop too, because the actions are set on the cards present
        // after View.Show.
        foreach (var card in View.TicketCards)
        {
            card.ChatButton.Pressed = () => Game.Go(new ToChat(card.Ticket.ChatBoxId, "Support"));
            card.ResolveButton.Pressed = () => Run(() => ResolveQuestion(card.Ticket.Id));
        }
    }

    async Task ResolveQuestion(int ticketId)
    {
        var answer = await Request(ApiHelper.ResolveSupportQuestion(ticketId));
        if (answer != null)
            LoadTickets();
    }

    async Task SendQuestion()
    {
        // Topic and text are checked before anything is sent. The phone number may stay empty.
        if (View.TopicIndex == SupportView.NoTopic)
        {
            Game.Dialogs.ShowToast(Refusals.NoIssueType);
            return;
        }
        if (WarnIfEmpty(View.Issue, Refusals.NoIssue))
            return;
        var answer = await Request(
            ApiHelper.SubmitSupportQuestion(Game.Account.DeviceForm, View.TopicName, View.Number.Text, View.Issue.Text),
            file: View.Attachment
        );
        // Returning before ClearForm keeps the text and picture for another attempt.
        if (answer == null)
            return;
        Game.Dialogs.ShowToast(answer);
        ClearForm();
        View.Tabs.Select(SupportView.QuestionsTab);
        LoadTickets();
    }

    void ClearForm()
    {
        View.Issue.Text = "";
        View.Number.Text = "";
        View.Attachment = null;
        View.SelectTopic(SupportView.NoTopic);
    }
}
