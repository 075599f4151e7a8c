namespace Vantrel.Server;

/// <summary>
/// Makes computer managers take part in the forum. They like their friends' posts, and answer questions with entries
/// from the game manual. Their stories come from the <see cref="StoryPublisher"/>.
/// </summary>
sealed class ForumSimulation(World world) : IScheduled, IDaily
{
    /// <summary>
    /// How soon computer managers react to a post, in real seconds: the minimum for all reactions, and the maximum for
    /// a reply and for a like.
    /// </summary>
    const int MinAnswerSeconds = 6;
    const int MaxAnswerSeconds = 35;
    const int MaxLikeSeconds = 600;

    /// <summary>
    /// Human managers who haven't logged in for this number of real days aren't expected to reply any more.
    /// </summary>
    const int Absence = 7;

    /// <summary>A separate random generator, so that the forum changes nothing else in the world.</summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    public long Due => world.ForumReactions.Select(reaction => reaction.At).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        foreach (var reaction in world.ForumReactions.Where(reaction => reaction.At <= world.Now).ToList())
        {
            world.ForumReactions.Remove(reaction);
            if (world.ForumThreads.Find(reaction.ThreadId) is not { } thread)
                continue;
            if (reaction.Text != "")
                world.Forum.Add(
                    thread,
                    new()
                    {
                        ManagerId = reaction.ManagerId,
                        Text = reaction.Text,
                        IsPinned = reaction.IsPinned,
                    }
                );
            else if (Forum.CanLike(world.Managers[reaction.ManagerId], thread))
                world.Forum.Like(world.Managers[reaction.ManagerId], thread);
        }
    }

    public void PassDay() => world.Forum.RemoveOldThreads();

    /// <summary>Called when a human manager has written a post. Schedules the reactions of computer managers.</summary>
    public void OnPostWritten(ForumThread thread)
    {
        var writer = world.Managers[thread.ManagerId];
        foreach (var friend in world.Friendships.Of(writer))
            if (friend.IsComputer && Personalities.Of(friend) is Personality.Warm or Personality.Eager)
                LetLike(friend, thread);
        if (
            ManualAnswers.Find($"{thread.Title} {thread.Text}") is var (section, question, answer)
            && ReaderFor(writer) is { } reader
        )
            PlanAnswer(
                thread,
                reader.Id,
                $"The game manual says, in \"{section}\":\n\n{question}\n{answer}",
                isPinned: true
            );
        if (
            IsAlone(writer)
            && !world.ForumAnswersBy[0].Exists(earlier => world.ForumThreads[earlier.ThreadId].ManagerId == writer.Id)
        )
            PlanAnswer(
                thread,
                0,
                "Only computer managers read this. They know the game manual, and what has happened in this world, but not much else."
            );
    }

    public void LetLike(Manager manager, ForumThread thread) =>
        world.ForumReactions.Add(
            new()
            {
                ThreadId = thread.Id,
                ManagerId = manager.Id,
                At = world.Clock.TimeAfter(dice.Next(MinAnswerSeconds, MaxLikeSeconds)),
            }
        );

    /// <summary>Schedules a reply, which appears a few seconds later.</summary>
    /// <param name="managerId">The manager who replies, or 0 for the server itself.</param>
    public void PlanAnswer(ForumThread thread, int managerId, string text, bool isPinned = false) =>
        world.ForumReactions.Add(
            new()
            {
                ThreadId = thread.Id,
                ManagerId = managerId,
                Text = text,
                IsPinned = isPinned,
                At = world.Clock.TimeAfter(dice.Next(MinAnswerSeconds, MaxAnswerSeconds)),
            }
        );

    /// <summary>
    /// A random computer manager from the writer's league, or from the lowest division if the writer has no league.
    /// Null if nobody is suitable.
    /// </summary>
    Manager? ReaderFor(Manager writer)
    {
        var league = world.LeagueOf(writer) ?? world.Pyramid.Of(Pyramid.Divisions)[0];
        var readers = league
            .Table.Select(standing => world.ManagerOf(standing.ClubId))
            .Where(manager => manager.IsComputer && !world.Blocks.AnyBetween(manager, writer))
            .ToList();
        return readers.Count == 0 ? null : dice.Pick(readers);
    }

    bool IsAlone(Manager writer) =>
        !world.Managers.Any(manager =>
            manager != writer && !manager.IsComputer && manager.Logins.LastDay >= world.Clock.Today - Absence
        );
}

/// <summary>A computer manager's scheduled reaction to a post: a reply or a like.</summary>
sealed class ForumReaction : Entity
{
    public int ThreadId,
        ManagerId;

    /// <summary>The reply, or empty for a like.</summary>
    public string Text = "";
    public bool IsPinned;

    /// <summary>The world time at which the reaction is due.</summary>
    public long At;
}

sealed partial class World
{
    public Table<ForumReaction> ForumReactions => field ??= Table<ForumReaction>();
    public ForumSimulation ForumSimulation => field ??= Component<ForumSimulation>();
}
