namespace Vantrel.Game;

/// <summary>What is said in the chat of all managers goes by at the foot of home.</summary>
public sealed partial class PresentHomeController
{
    /// <summary>Seconds for which two lines stand, and how many may wait for their turn.</summary>
    const int Shortest = 5, Longest = 10, MostWaiting = 30;

    /// <summary>What hasn't gone by yet, the oldest first.</summary>
    readonly List<LeagueMessage> talk = [];
    Signal isTalking = new();
    LeagueMessage? last;
    int heard;

    void FollowChat()
    {
        Follow(Rooms.OfChat(GlobalChatResponse.GlobalChatBoxId), LookAtChat, news =>
        {
            if (news.IsGone) talk.RemoveAll(message => message.Id == news.MessageId);
            else Hear([news.Message]);
        });
        Run(ShowChat);
    }

    async Task Talk()
    {
        await Game.Open(new ToChats(View.ChatBar.HasNews ? -1 : GlobalChatResponse.GlobalChatBoxId)).Left();
        TellOfMessages();
    }

    /// <summary>Whether somebody has written to the manager alone.</summary>
    void TellOfMessages() => View.ChatBar.HasNews = Game.Manager.ChatBoxCounter > 0;

    protected override void ShownAgain()
    {
        base.ShownAgain();
        Run(LookAtChat);
    }

    /// <summary>What has been taken away meanwhile, or was written by somebody whom the manager has blocked, doesn't wait any longer.</summary>
    async Task LookAtChat()
    {
        if (await Request(ApiHelper.GetSpecificChatBox(GlobalChatResponse.GlobalChatBoxId, 0), quiet: true) is not { } chat) return;
        talk.RemoveAll(message => !chat.Messages.Exists(other => other.Id == message.Id));
        // what was told before he has looked comes after all that was said earlier
        if (View.ChatBar.IsEmpty)
        {
            talk.Clear();
            (heard, last) = (0, null);
        }
        Hear(chat.Messages);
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
                var message = talk[0];
                talk.RemoveAt(0);
                if (last != null)
                {
                    View.ChatBar.Rise();
                    View.ChatBar.Show(message, last);
                    await RealSeconds(Game.Device.Dice.Between(Shortest, Longest + 1));
                }
                last = message;
            }
            isTalking = new();
        }
    }
}
