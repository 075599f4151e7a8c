namespace Vantrel.Game;

/// <summary>What is said in the chat of all managers goes by at the foot of home.</summary>
public sealed partial class PresentHomeController
{
    /// <summary>Seconds for which two lines stand, and how many may wait for their turn.</summary>
    const int Shortest = 5, Longest = 10, MostWaiting = 30;

    /// <summary>What hasn't gone by yet, the oldest first.</summary>
    readonly List<LeagueMessage> talk = [];

    /// <summary>What is being read, the newest first. Who has spoken alone waits for the next.</summary>
    readonly List<LeagueMessage> said = [];
    Signal isTalking = new();
    int heard;

    /// <summary>The newest that was said before the manager came.</summary>
    int earlier;

    void FollowChat()
    {
        Follow(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId), LookAtChat, news =>
        {
            if (news.IsGone) Forget(message => message.Id == news.MessageId);
            else
            {
                // what somebody says now only waits for the last of what was said earlier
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
        // whoever has read it all there sees only the last words once more
        if (talk.Count > 2) SkipTo(talk[^2].Id);
    }

    /// <summary>What is left doesn't follow what is being read, and begins anew with two lines.</summary>
    void SkipTo(int id)
    {
        if (talk.RemoveAll(message => message.Id < id) > 0) said.Clear();
    }

    /// <summary>Whether somebody has written to the manager alone.</summary>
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

    /// <summary>What has been taken away meanwhile, or was written by somebody whom the manager has blocked, isn't read any longer.</summary>
    async Task LookAtChat()
    {
        if (await Request(ApiHelper.GetSpecificChatBox(GlobalChatResponse.GlobalChatBoxId, 0), quiet: true) is not { } chat) return;
        int oldest = chat.HasMoreMessages ? chat.Messages[^1].Id : 0;
        Forget(message => message.Id >= oldest && !chat.Messages.Exists(other => other.Id == message.Id));
        // what was told before he has looked comes after all that was said earlier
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
