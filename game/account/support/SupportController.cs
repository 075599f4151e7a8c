namespace Vantrel.Game;

[Page(PageNames.Support, "Support", Icon.Lifebuoy)]
public sealed record ToSupport : Way;

/// <summary>Asks whoever runs the server, and keeps an eye on what has been asked.</summary>
public sealed class SupportController : BaseController<SupportView, ToSupport>
{
    protected override void Start()
    {
        // at home nobody else reads the question
        View.Number.Active = Game.Device.OpenAccount == null;
        View.Submit.Pressed = () => Run(Ask);
        View.Picture.Pressed = () => Run(ChoosePicture);
        LoadTickets();
    }

    async Task ChoosePicture()
    {
        if (await Page.Screen!.Result(Game.Device.ChoosePicture()) is not { } path) View.PicturePath = "";
        else if (path != "") View.PicturePath = path;
        else Game.Dialogs.ShowToast("Your desktop has no way to choose a file.");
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
        if (View.Topic < 0 || string.IsNullOrWhiteSpace(View.Issue.Text))
        {
            Game.Dialogs.ShowToast(View.Topic < 0 ? "Select Issue Type" : "Enter Issue");
            return;
        }
        FormFile? picture = null;
        try
        {
            if (View.PicturePath is { Length: > 0 } path)
                picture = new("file_name", Path.GetFileName(path), await Page.Screen!.Result(File.ReadAllBytesAsync(path)));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Game.Dialogs.ShowToast("This picture can't be read.");
            return;
        }
        var answer = await Request(
            ApiHelper.RecordUserQuery(Game.Account.Device, SupportView.Topics[View.Topic].Name, View.Number.Text, View.Issue.Text), file: picture);
        if (answer == null) return;
        Game.Dialogs.ShowToast(answer.GetErrorMessage());
        (View.Issue.Text, View.PicturePath) = ("", "");
        View.Views.Choose(1);
        LoadTickets();
    }
}
