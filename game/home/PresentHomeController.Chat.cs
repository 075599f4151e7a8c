namespace Vantrel.Game;

/// <summary>Shows the messages of the global chat at the bottom of the home page.</summary>
public sealed partial class PresentHomeController
{
    /// <summary>The shortest and longest time for which two messages are shown, in seconds, and how many messages may wait to be shown.</summary>
    const int Shortest = 5, Longest = 10, MostWaiting = 30;

    /// <summary>The messages that haven't been shown yet, the oldest first.</summary>
    readonly List<LeagueMessage> talk = [];

    /// <summary>The messages that are shown now, the newest first. A single message isn't shown until there is a second one.</summary>
    readonly List<LeagueMessage> said = [];
    Signal isTalking = new();
    int heard;

    /// <summary>The ID of the newest message when the chat was last requested. Newer ones have been pushed by the server.</summary>
    int earlier;

    void FollowChat()
    {
        Follow(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId), LookAtChat, news =>
        {
            if (news.IsGone) Forget(message => message.Id == news.MessageId);
            else
            {
                // a new message skips the earlier ones that are still waiting, except the last of them
                SkipTo(earlier);
                Hear([news.Message]);
            }
        });
        Run(ShowChat);
    }

    async Task Talk()
    {
        await Game.Open(new ToChats(GlobalChatResponse.GlobalChatBoxId)).Left();
        TellOfMessages();
        // the manager has read the chat there, so only the last two messages are shown again
        if (talk.Count > 2) SkipTo(talk[^2].Id);
    }

    /// <summary>
    /// Discards the waiting messages before the given one. If there are any, the next two messages appear together, because they don't follow on
    /// from those that are shown now.
    /// </summary>
    void SkipTo(int id)
    {
        if (talk.RemoveAll(message => message.Id < id) > 0) said.Clear();
    }

    /// <summary>Marks the chat bar if there are unread private messages for the manager.</summary>
    void TellOfMessages() => View.ChatBar.HasNews = Game.Manager.ChatBoxCounter > 0;

    protected override void ShownAgain()
    {
        base.ShownAgain();
        Run(LookAtChat);
    }

    void Forget(Predicate<LeagueMessage> isGone)
    {
        talk.RemoveAll(isGone);
        said.RemoveAll(isGone);
        View.ChatBar.Remove(isGone);
    }

    /// <summary>Requests the latest messages, and removes those that have been deleted, or whose sender the manager has blocked.</summary>
    async Task LookAtChat()
    {
        if (await Request(ApiHelper.GetSpecificChatBox(GlobalChatResponse.GlobalChatBoxId, 0), quiet: true) is not { } chat) return;
        int oldest = chat.HasMoreMessages ? chat.Messages[^1].Id : 0;
        Forget(message => message.Id >= oldest && !chat.Messages.Exists(other => other.Id == message.Id));
        // if a message was pushed before this response came, start over: the older messages have to be shown first
        if (View.ChatBar.IsEmpty)
        {
            talk.Clear();
            said.Clear();
            heard = 0;
        }
        int read = chat.Messages.FindIndex(message => message.Id == Game.Home.ReadTo);
        Hear(read < 0 ? chat.Messages : chat.Messages[..(read + 1)]);
        earlier = heard;
    }

    void Hear(List<LeagueMessage> messages)
    {
        var fresh = messages.Where(message => message.Id > heard).OrderBy(message => message.Id).ToList();
        if (fresh.Count == 0) return;
        heard = fresh[^1].Id;
        talk.AddRange(fresh);
        talk.RemoveRange(0, Math.Max(0, talk.Count - MostWaiting));
        isTalking.Set();
    }

    async Task ShowChat()
    {
        while (true)
        {
            await isTalking.Wait();
            while (talk.Count > 0)
            {
                said.Insert(0, talk[0]);
                talk.RemoveAt(0);
                if (said.Count == 1) continue;
                said.RemoveRange(2, said.Count - 2);
                View.ChatBar.Rise();
                View.ChatBar.Show(said[0], said[1]);
                Game.Home.ReadTo = said[1].Id;
                await RealSeconds(Game.Device.Dice.Between(Shortest, Longest + 1));
            }
            isTalking = new();
        }
    }
}
