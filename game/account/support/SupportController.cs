namespace Vantrel.Game;

[Page("SupportPage", "Support", Icon.Lifebuoy)]
public sealed record ToSupport : Way;

/// <summary>Asks whoever runs the server, and keeps an eye on what has been asked.</summary>
public sealed class SupportController : BaseController<SupportView, ToSupport>
{
    protected override void Start()
    {
        View.Submit.Pressed = () => Run(Ask);
        LoadTickets();
    }

    void LoadTickets() => Load<SupportData>(View.Tickets, ApiHelper.GetUserActiveQueries(), data =>
    {
        View.Show(data);
        foreach (var card in View.Cards)
        {
            card.Chat.Pressed = () => Game.Go(new ToChat(card.Ticket.ChatBoxId, "Support"));
            card.Resolve.Pressed = () => Run(async () =>
            {
                if (await Request<ResponseDataModel>(ApiHelper.MarkUserActiveQueryResolved(card.Ticket.Id)) != null) LoadTickets();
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
        var answer = await Request<ResponseDataModel>(ApiHelper.RecordUserQuery(),
        [
            .. Game.Account.LoginForm(), new("category", SupportView.Topics[View.Topic].Name), new("whatsapp_number", View.Whatsapp.Text), new("issue", View.Issue.Text),
        ]);
        if (answer == null) return;
        Game.Dialogs.ShowToast(answer.GetErrorMessage());
        View.Issue.Text = "";
        View.Views.Choose(1);
        LoadTickets();
    }
}
