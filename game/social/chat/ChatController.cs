using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <summary>A conversation, by the number of its chat box.</summary>
/// <param name="Words">With these the manager can begin.</param>
[Page("ChatContainer", "Chat", Icon.Chat, Place = PagePlace.Above, OtherNames = ["chat_redirect"])]
public sealed record ToChat([property: JsonPropertyName("chat_box_id")] int Id, string Title = "Chat",
    [property: JsonPropertyName("chat_box_string")] string Words = "") : Way
{
    /// <summary>What is talked about stays seen: so much of the page above the chat.</summary>
    public float SeenAbove { get; init; }
}

/// <summary>What is said meanwhile comes by itself while the chat is open.</summary>
public sealed class ChatController : BaseController<ChatView, ToChat>
{
    Conversation Messages => field ??= new(View, Ask);

    /// <summary>What he sends, and the mark by which the server knows it again if its answer is lost.</summary>
    (string Words, string Mark) sent;

    /// <summary>The message to which he had begun an answer when he left.</summary>
    string begunFor = "";

    /// <summary>He has had enough of all chats, or wants to see the others; null: he has only gone back.</summary>
    public bool? LeavesAll { get; private set; }

    protected override void Start()
    {
        (View.Title, View.Words.Text, View.SeenAbove) = (Given.Title, Given.Words, Given.SeenAbove);
        KeepUnsent(View.Words, $"chat_{Given.Id}");
        begunFor = KeepUnsent(() => View.Words.Text.Trim() == "" ? "" : $"{View.Answered?.Id}", $"chat_{Given.Id}_to");
        View.BackButton.Pressed = () => Leave(all: false);
        View.CloseButton.Pressed = () => Leave(all: true);
        View.RefreshButton.Pressed = () =>
        {
            Look();
            View.ToNewest();
        };
        View.OlderButton.Pressed = () => Run(ShowOlder);
        View.SendButton.Pressed = () => Run(Send);
        Run(Listen);
    }

    void Leave(bool all)
    {
        LeavesAll = all;
        Close();
    }

    /// <summary>Whoever has been led on from here doesn't listen: he is told elsewhere that somebody has written to him.</summary>
    async Task Listen()
    {
        while (true)
        {
            var listening = Follow(Rooms.OfChat(Given.Id), Look, news => Run(() => Hear(news)));
            await View.UntilHidden();
            listening.Stop();
            await View.UntilShown();
        }
    }

    void Look()
    {
        int known = Messages.Newest;
        Load(View, ApiHelper.GetSpecificChatBox(Given.Id, 0), data =>
        {
            if (data.Room != "") Game.Frame?.FollowChat(Given.Id);
            bool isWhole = Messages.Keep(data.Messages, data.HasMoreMessages, known);
            foreach (var message in data.Messages.OrderBy(message => message.Id)) Run(() => Tell(message));
            View.Answered ??= data.Messages.Find(message => $"{message.Id}" == begunFor);
            begunFor = "";
            (View.IsEmpty, View.WhyClosed) = (data.Messages.Count == 0, data.WhyClosed);
            View.OlderButton.Active = data.HasMoreMessages && (View.OlderButton.Active || !isWhole);
        });
    }

    /// <summary>Nobody reads of a wicket that he is just about to see.</summary>
    async Task Tell(LeagueMessage message)
    {
        if (!message.ShowMessageRight && Game.Page is ILiveMatch match) await match.UntilSeen(message.Seen, Math.Max(0, message.SecondsAgo));
        // what comes late stands above others, and moves them down
        bool follows = View.IsAtNewest;
        Messages.Add([message]);
        if (follows) View.ToNewest();
    }

    /// <summary>Whoever listens gets the same words, and knows himself which are his.</summary>
    async Task Hear(NewMessage news)
    {
        if (news.IsGone) Messages.TakeAway(news.MessageId);
        if (news.IsGone || news.Message.Id == 0) return;
        bool isOwn = news.Message.Sender.Id == Game.Manager.UserId;
        (news.Message.ShowMessageRight, news.Message.ShowReportAbuse) = (isOwn, !isOwn && news.Message.Sender.Id > 0);
        await Tell(news.Message);
    }

    void Ask(LeagueMessage message)
    {
        var menu = Show(new ManagerMenuView(message));
        Wire(menu.ClubButton, new ToTeam(message.Sender.TeamId, "chat_box"));
        menu.SharedButton.LeadTo(message.Message);
        menu.ReportLink.Pressed = () => Run(async () =>
        {
            if (await Request(ApiHelper.ReportAbuse(message.Id)) is not { } answer) return;
            Messages.MarkReported(message);
            menu.Leave();
            Game.Dialogs.ShowToast(answer);
        });
        menu.BlockLink.Pressed = () => Run(() => Block(message.Sender, menu));
        foreach (var (button, kind) in new[] { (menu.ChallengeButton, "Challenge"), (menu.FriendlyButton, "Friendly"), (menu.InstantButton, "Instant") })
            Wire(button, new ToChallenge(message.Sender.TeamId, kind, $"challenge_from_chat_box_{kind.ToLowerInvariant()}"));
    }

    /// <summary>Nothing that he has said is seen any more.</summary>
    async Task Block(User sender, ManagerMenuView menu)
    {
        if (!await ConfirmsBlock(sender.UserName) || await Request(ApiHelper.TeamIgnore(sender.TeamId), loading: "Blocking User...") == null) return;
        menu.Leave();
        Game.Dialogs.ShowToast($"{sender.UserName} has been added to your Block list.");
        Messages.Remove(message => message.Sender.TeamId == sender.TeamId);
        // others may have said something before, and the two can't talk to each other any more
        Look();
    }

    async Task ShowOlder()
    {
        if (await Request(ApiHelper.GetChatBoxMessages(Given.Id, 0, Messages.Oldest - 1)) is not { } answer) return;
        View.AddAbove(() =>
        {
            Messages.Add(answer.Messages);
            View.OlderButton.Active = answer.HasMoreMessages;
        });
    }

    static string TagOf(LeagueMessage message) => $"@{{{{{{{message.Id}:{(ChatMessage.IsNews(message) ? "LeagueActivity" : "ChatBoxMessage")}}}}}}}";

    async Task Send()
    {
        // he writes on while this is on its way
        View.Screen!.Focus.Set(View.Words);
        string words = View.Words.Text.Trim();
        if (words == "") return;
        string tag = View.Answered is { } answered ? TagOf(answered) : "";
        if (sent.Words != words + tag) sent = (words + tag, ApiHelper.MarkMessage(Given.Id, Game.Clock.GetUtcNow()));
        var message = ApiHelper.SubmitChatBoxMessage(Given.Id, words, Messages.Newest, tag, sent.Mark, seen: (Game.Page as ILiveMatch)?.Seen ?? 0);
        if (await Request(message) is not { } answer) return;
        View.Clear(words);
        (View.Answered, sent) = (null, default);
        // what others have said meanwhile comes as ever
        Messages.Add(answer.Messages.Where(message => message.ShowMessageRight));
    }
}
