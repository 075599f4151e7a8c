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
        View.BackButton.Active = false;
        View.RefreshButton.Pressed = () => Run(LookForNew);
        View.OlderButton.Pressed = () => Run(ShowOlder);
        View.SendButton.Pressed = () => Run(Send);
        Load<GlobalChatResponse>(View, ApiHelper.GetSpecificChatBox(Given.Id, 0), data =>
        {
            Add(data.Messages);
            View.OlderButton.Active = data.HasMoreMessages;
        });
        Run(async () =>
        {
            while (true)
            {
                await RealSeconds(BetweenLooks);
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
        Wire(menu.ClubButton, new ToTeam(message.Sender.TeamId));
        foreach (var (button, kind) in new[] { (menu.ChallengeButton, ""), (menu.FriendlyButton, "Friendly"), (menu.InstantButton, "Instant") })
            Wire(button, new ToChallenge(message.Sender.TeamId, kind));
    }

    async Task LookForNew()
    {
        if (await Request<GlobalChatResponse>(ApiHelper.GetSpecificChatBox(Given.Id, 0), quiet: true) is { } answer) Add(answer.Messages);
    }

    async Task ShowOlder()
    {
        if (await Request<ChatBoxMessagesResponse>(ApiHelper.GetChatBoxMessages(Given.Id, shown.Count, Newest)) is not { } answer) return;
        Add(answer.Messages, older: true);
        View.OlderButton.Active = answer.HasMoreMessages;
    }

    async Task Send()
    {
        string words = View.Words.Text.Trim();
        if (words == "") return;
        KeyValuePair<string, string>[] form =
        [
            new("ChatBoxMessage[chat_box_id]", $"{Given.Id}"), new("ChatBoxMessage[content]", words),
            new("ChatBoxMessage[starting_message_id]", $"{Newest}"), new("ChatBoxMessage[reply_message_id]", $"{View.Answered?.Id ?? 0}"),
        ];
        if (await Request<SubmitNewChatMessageResponse>(ApiHelper.SubmitChatBoxMessage(), form) is not { } answer) return;
        (View.Words.Text, View.Answered) = ("", null);
        Add(answer.Messages);
    }
}
