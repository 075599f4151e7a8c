namespace Vantrel.Server;

/// <summary>
/// Handles reports about posts and replies, and decides whose games are told about changes in the forum.
/// </summary>
sealed partial class Forum : IPublicPlace, IRooms
{
    public void Report(Manager reader, ForumThread thread) =>
        world.PublicTexts.Report(reader, world.ForumThreads.Edit(thread));

    public void Report(Manager reader, ForumAnswer answer)
    {
        world.PublicTexts.Report(reader, world.ForumAnswers.Edit(answer));
        NotifyReaders(ThreadOf(answer));
    }

    IEnumerable<PublicText> IPublicPlace.Texts => [.. world.ForumThreads, .. world.ForumAnswers];

    string IPublicPlace.Number(PublicText text) => text is ForumThread ? $"F{text.Id}" : $"A{text.Id}";

    string IPublicPlace.NameOf(PublicText text) =>
        text is ForumThread thread
            ? $"in the forum, \"{thread.Title}\""
            : $"in the forum, under \"{ThreadOf((ForumAnswer)text).Title}\"";

    void IPublicPlace.Remove(PublicText text)
    {
        if (text is ForumThread thread)
        {
            Remove(thread);
            return;
        }
        var answer = (ForumAnswer)text;
        world.ForumAnswers.Remove(answer);
        NotifyReaders(ThreadOf(answer));
    }

    void IPublicPlace.Keep(PublicText text)
    {
        if (text is ForumThread thread)
        {
            world.ForumThreads.Edit(thread).IsKept = true;
            return;
        }
        var answer = (ForumAnswer)text;
        world.ForumAnswers.Edit(answer).IsKept = true;
        NotifyReaders(ThreadOf(answer));
    }

    string IRooms.Kind => Rooms.Posts;

    void IRooms.Enter(Manager manager, int id)
    {
        // ID 0 stands for the list of posts, which everybody may see; any other ID is that of a post
        if (id != 0)
            Find(manager, id);
    }
}
