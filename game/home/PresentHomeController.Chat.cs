namespace Vantrel.Game;

/// <summary>What is said in the chat of all managers goes by at the foot of home.</summary>
public sealed partial class PresentHomeController
{
    /// <summary>Seconds for which two lines stand, and until somebody may have said something new.</summary>
    const int Shortest = 5, Longest = 10, BetweenLooks = 60;

    async Task FollowChat()
    {
        LeagueMessage? last = null;
        while (true)
        {
            var chat = await Request(ApiHelper.GetSpecificChatBox(GlobalChatResponse.GlobalChatBoxId, 0), quiet: true);
            if (chat is { Messages.Count: > 1 }) View.ChatBar.Rise();
            foreach (var message in chat?.Messages.AsEnumerable().Reverse().Where(message => message.Id > (last?.Id ?? 0)).ToList() ?? [])
            {
                if (last != null)
                {
                    View.ChatBar.Show(message, last);
                    await RealSeconds(Game.Device.Dice.Between(Shortest, Longest + 1));
                }
                last = message;
            }
            await NextLook(BetweenLooks);
        }
    }
}
