namespace Vantrel.Game;

/// <summary>
/// The messages that are shown in a chat. Keeps them in order and without duplicates, however late they arrive.
/// </summary>
/// <param name="pressed">Called with a message that the manager has pressed.</param>
sealed class ChatMessageList(ChatView view, Action<ChatEntry> pressed)
{
    /// <summary>The messages in the order in which they were written.</summary>
    readonly List<ChatEntry> shownMessages = [];

    /// <summary>The IDs of deleted messages. A message may be deleted before it has arrived.</summary>
    readonly HashSet<int> deletedIds = [];

    public bool IsEmpty => shownMessages.Count == 0;

    public int NewestId => IsEmpty ? 0 : shownMessages[^1].Id;

    public int OldestId => IsEmpty ? 0 : shownMessages[0].Id;

    public void Add(IEnumerable<ChatEntry> messages)
    {
        foreach (var message in messages.OrderBy(message => message.Id))
        {
            bool isKnown = shownMessages.Exists(other => other.Id == message.Id);
            if (isKnown || deletedIds.Contains(message.Id))
                continue;
            int index = shownMessages.FindLastIndex(other => other.Id < message.Id) + 1;
            shownMessages.Insert(index, message);
            view.Add(message, pressed, index);
        }
        view.IsEmpty = IsEmpty;
    }

    /// <summary>
    /// Compares the shown messages with the latest ones from the server. Removes those that have been deleted. If there
    /// is a gap before the latest messages, removes everything above it.
    /// </summary>
    /// <param name="latest">The latest messages, the newest first.</param>
    /// <param name="hasMore">Whether there are earlier messages.</param>
    /// <param name="newestKnownId">The ID of the newest message that was shown when the request was sent. Newer ones
    /// are kept, even if the response lacks them.</param>
    /// <returns>False if there was a gap. The manager can load the missing messages with the older ones.</returns>
    public bool MergeLatest(List<ChatEntry> latest, bool hasMore, int newestKnownId)
    {
        int firstLatestId = hasMore ? latest[^1].Id : 0;
        bool hasGap = hasMore && !shownMessages.Exists(message => message.Id == firstLatestId);
        Remove(IsGone);
        return !hasGap;

        bool IsGone(ChatEntry message)
        {
            if (message.Id < firstLatestId)
                return hasGap;
            return message.Id <= newestKnownId && !latest.Exists(other => other.Id == message.Id);
        }
    }

    public void RemoveDeleted(int id)
    {
        deletedIds.Add(id);
        Remove(message => message.Id == id);
    }

    public void Remove(Predicate<ChatEntry> isGone)
    {
        foreach (var message in shownMessages.FindAll(isGone))
        {
            view.Remove(shownMessages.IndexOf(message));
            shownMessages.Remove(message);
            if (view.RepliedMessage == message)
                view.RepliedMessage = null;
        }
        view.IsEmpty = IsEmpty;
    }

    /// <summary>Marks a message as reported, unless it has been removed.</summary>
    public void MarkReported(ChatEntry message)
    {
        message.HasUserReportedAbuse = true;
        int index = shownMessages.IndexOf(message);
        if (index >= 0)
            view.MarkReported(index);
    }
}
