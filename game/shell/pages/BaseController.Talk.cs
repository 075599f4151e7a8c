namespace Vantrel.Game;

/// <summary>Talking to another manager, from wherever he is seen.</summary>
public abstract partial class BaseController
{
    protected async Task TalkTo(int teamId)
    {
        if (await Request(ApiHelper.CheckAndReturnUserUserChatId(teamId)) is { } chat) Game.Go(new ToChats(chat.ChatBoxId));
    }
}
