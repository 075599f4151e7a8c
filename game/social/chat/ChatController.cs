namespace Vantrel.Game;

/// <summary>A conversation, by the number of its chat box.</summary>
[Page("ChatContainer", "Chat", Icon.Chat, Place = PagePlace.Above)]
public sealed record ToChat(int Id, string Title = "Chat") : Way;

/// <summary>What is said meanwhile comes by itself while the chat is open.</summary>
public sealed class ChatController : BaseController<ChatView, ToChat>
{
    const int BetweenLooks = 8;

    readonly List<LeagueMessage> shown = [];

    int Newest => shown.Count == 0 ? -1 : shown.Max(message => message.Id);

    protected override void Start()
    {
        View.Title = Given.Title;
        View.BackButton.Pressed = View.CloseButton.Pressed = Close;
        View.RefreshButton.Pressed = () => Run(LookForNew);
        View.OlderButton.Pressed = () => Run(ShowOlder);
        View.SendButton.Pressed = () => Run(Send);
        Load(View, ApiHelper.GetSpecificChatBox(Given.Id, 0), data =>
        {
            Add(data.Messages);
            View.OlderButton.Active = data.HasMoreMessages;
        });
        Run(async () =>
        {
            while (true)
            {
                await NextLook(BetweenLooks);
                await LookForNew();
            }
        });
    }

    /// <param name="messages">The newest first, as the server sends them.</param>
    void Add(IEnumerable<LeagueMessage> messages, bool older = false)
    {
        var fresh = messages.Where(message => !shown.Exists(one => one.Id == message.Id)).ToList();
        if (!older) fresh.Reverse();
        foreach (var message in fresh) View.Add(message, message.ShowMessageRight, Ask, older);
        shown.AddRange(fresh);
        View.IsEmpty = shown.Count == 0;
    }

    void Ask(LeagueMessage message)
    {
        if (message.Sender.TeamId == 0) return;
        var menu = Show(new ManagerMenuView(message));
        Wire(menu.ClubButton, new ToTeam(message.Sender.TeamId, "chat_box"));
        menu.ReportLink.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.ReportAbuse(message.Id)) is not { } answer) return;
            message.HasUserReportedAbuse = true;
            menu.Leave();
            Game.Dialogs.ShowToast(answer.Message ?? "");
        });
        menu.BlockLink.Pressed = () => Run(() => Block(message.Sender, menu));
        foreach (var (button, kind) in new[] { (menu.ChallengeButton, ""), (menu.FriendlyButton, "Friendly"), (menu.InstantButton, "Instant") })
            Wire(button, new ToChallenge(message.Sender.TeamId, kind));
    }

    /// <summary>Nothing that he has said is seen any more.</summary>
    async Task Block(User sender, ManagerMenuView menu)
    {
        if (await Request(ApiHelper.TeamIgnore(sender.TeamId), loading: "Blocking User...") == null) return;
        menu.Leave();
        Game.Dialogs.ShowToast($"{sender.UserName} has been added to your Block list.");
        var left = shown.FindAll(message => message.Sender.TeamId != sender.TeamId);
        shown.Clear();
        View.Clear();
        Add(left.OrderByDescending(message => message.Id));
    }

    async Task LookForNew()
    {
        if (await Request(ApiHelper.GetSpecificChatBox(Given.Id, 0), quiet: true) is { } answer) Add(answer.Messages);
    }

    async Task ShowOlder()
    {
        if (await Request(ApiHelper.GetChatBoxMessages(Given.Id, shown.Count, Newest)) is not { } answer) return;
        Add(answer.Messages, older: true);
        View.OlderButton.Active = answer.HasMoreMessages;
    }

    static string TagOf(LeagueMessage message) => $"@{{{{{{{message.Id}:{(ChatMessage.IsNews(message) ? "LeagueActivity" : "ChatBoxMessage")}}}}}}}";

    async Task Send()
    {
        string words = View.Words.Text.Trim();
        if (words == "") return;
        string tag = View.Answered is { } answered ? TagOf(answered) : "";
        if (await Request(ApiHelper.SubmitChatBoxMessage(Given.Id, words, Newest, tag)) is not { } answer) return;
        (View.Words.Text, View.Answered) = ("", null);
        Add(answer.Messages);
    }
}
