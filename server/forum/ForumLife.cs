namespace Vantrel.Server;

/// <summary>
/// What computer managers do in the forum: they like what is about their club, their league or their friends, and look up in the game
/// manual what people ask. Stories come from the <see cref="Chronicle"/>.
/// </summary>
sealed class ForumLife(World world) : IHappening, IDaily
{
    /// <summary>Real seconds in which somebody looks something up, and until the last one has read a post.</summary>
    const int Soonest = 6, Latest = 35, LastReader = 600;

    /// <summary>Real days after which a person who hasn't come by isn't expected to answer.</summary>
    const int Absence = 7;

    /// <summary>What is said here changes nothing else in the world.</summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    public long Due => world.ForumReactions.Select(reaction => reaction.At).DefaultIfEmpty(long.MaxValue).Min();

    public void Happen()
    {
        foreach (var reaction in world.ForumReactions.Where(reaction => reaction.At <= world.Now).ToList())
        {
            world.ForumReactions.Remove(reaction);
            if (world.ForumThreads.Find(reaction.ThreadId) is not { } thread) continue;
            if (reaction.Text != "") world.Forum.Add(thread, new() { ManagerId = reaction.ManagerId, Text = reaction.Text, IsPinned = reaction.IsPinned });
            else if (Forum.CanLike(world.Managers[reaction.ManagerId], thread)) world.Forum.Like(world.Managers[reaction.ManagerId], thread);
        }
    }

    public void PassDay() => world.Forum.Forget();

    /// <summary>A person has written a post.</summary>
    public void Hear(ForumThread thread)
    {
        var writer = world.Managers[thread.ManagerId];
        foreach (var friend in world.Friendships.Of(writer))
            if (friend.IsComputer && Tempers.Of(friend) is Temper.Warm or Temper.Eager) LetLike(friend, thread);
        if (ManualAnswers.To($"{thread.Title} {thread.Text}") is var (section, question, answer) && ReaderFor(writer) is { } reader)
            Plan(thread, reader.Id, $"The game manual says, in \"{section}\":\n\n{question}\n{answer}", isPinned: true);
        if (IsAlone(writer) && !world.ForumAnswersBy[0].Exists(told => world.ForumThreads[told.ThreadId].ManagerId == writer.Id))
            Plan(thread, 0, "Only computer managers read along here. They know the game manual, and what has happened in this world.");
    }

    public void LetLike(Manager manager, ForumThread thread) =>
        world.ForumReactions.Add(new() { ThreadId = thread.Id, ManagerId = manager.Id, At = world.Clock.After(dice.Between(Soonest, LastReader)) });

    /// <summary>Somebody answers soon.</summary>
    /// <param name="managerId">0: the server itself does.</param>
    public void Plan(ForumThread thread, int managerId, string text, bool isPinned = false) => world.ForumReactions.Add(new()
    {
        ThreadId = thread.Id, ManagerId = managerId, Text = text, IsPinned = isPinned, At = world.Clock.After(dice.Between(Soonest, Latest)),
    });

    /// <summary>A computer manager from the writer's league, or from anywhere.</summary>
    Manager? ReaderFor(Manager writer)
    {
        var league = world.LeagueOf(writer) ?? world.Pyramid.Of(Pyramid.Divisions)[0];
        var readers = league.Table.Select(standing => world.ManagerOf(standing.ClubId))
            .Where(manager => manager.IsComputer && !world.Blocks.Between(manager, writer)).ToList();
        return readers.Count == 0 ? null : dice.Pick(readers);
    }

    bool IsAlone(Manager writer) =>
        !world.Managers.Any(manager => manager != writer && !manager.IsComputer && manager.Logins.LastDay >= world.Clock.Today - Absence);
}

/// <summary>What a computer manager is about to do with a post: he answers, or likes it.</summary>
sealed class ForumReaction : Entity
{
    public int ThreadId, ManagerId;

    /// <summary>Empty: he likes it.</summary>
    public string Text = "";
    public bool IsPinned;

    /// <summary>On the world's clock.</summary>
    public long At;
}

sealed partial class World
{
    public Table<ForumReaction> ForumReactions => field ??= Table<ForumReaction>();
    public ForumLife ForumLife => field ??= Part<ForumLife>();
}
