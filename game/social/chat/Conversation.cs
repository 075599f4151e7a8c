namespace Vantrel.Game;

/// <summary>What is shown of a chat: each message once and in its place, whichever way and however late it has come.</summary>
/// <param name="pressed">Called for one that the manager has pressed.</param>
sealed class Conversation(ChatView view, Action<LeagueMessage> pressed)
{
    /// <summary>In the order in which they were written.</summary>
    readonly List<LeagueMessage> shown = [];

    /// <summary>What has been taken away, maybe before he could read it.</summary>
    readonly HashSet<int> gone = [];

    public bool IsEmpty => shown.Count == 0;

    public int Newest => IsEmpty ? 0 : shown[^1].Id;

    public int Oldest => IsEmpty ? 0 : shown[0].Id;

    public void Add(IEnumerable<LeagueMessage> messages)
    {
        foreach (var message in messages.Where(message => !gone.Contains(message.Id)).OrderBy(message => message.Id))
        {
            int place = shown.FindLastIndex(other => other.Id <= message.Id) + 1;
            if (place > 0 && shown[place - 1].Id == message.Id) continue;
            shown.Insert(place, message);
            view.Add(message, pressed, place);
        }
        view.IsEmpty = IsEmpty;
    }

    /// <summary>Forgets what the server doesn't show any more, or what would stand apart from the rest.</summary>
    /// <param name="latest">The newest first.</param>
    /// <param name="hasMore">There are earlier ones.</param>
    /// <param name="known">The last message that was shown when they were asked for.</param>
    /// <returns>False: messages are missing between what was shown and these. They are found among the older ones.</returns>
    public bool Keep(List<LeagueMessage> latest, bool hasMore, int known)
    {
        int oldest = hasMore ? latest[^1].Id : 0;
        bool isWhole = oldest == 0 || shown.Exists(message => message.Id == oldest);
        Remove(message => message.Id < oldest ? !isWhole : message.Id <= known && !latest.Exists(other => other.Id == message.Id));
        return isWhole;
    }

    public void TakeAway(int id)
    {
        gone.Add(id);
        Remove(message => message.Id == id);
    }

    public void Remove(Predicate<LeagueMessage> isGone)
    {
        foreach (var message in shown.FindAll(isGone))
        {
            view.Remove(shown.IndexOf(message));
            shown.Remove(message);
            if (view.Answered == message) view.Answered = null;
        }
        view.IsEmpty = IsEmpty;
    }

    /// <summary>It may have been taken away meanwhile.</summary>
    public void MarkReported(LeagueMessage message)
    {
        message.HasUserReportedAbuse = true;
        if (shown.IndexOf(message) is >= 0 and var place) view.MarkReported(place);
    }
}
