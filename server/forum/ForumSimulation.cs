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
    const int MaxAbsenceDays = 7;

    /// <summary>Stands for the server itself as the author of a reply.</summary>
    const int ServerId = 0;

    /// <summary>A separate random generator, so that the forum changes nothing else in the world.</summary>
    readonly Dice dice = new(world.Options.Seed + (ulong)world.Now);

    public long Due => world.ForumReactions.Select(reaction => reaction.At).DefaultIfEmpty(long.MaxValue).Min();

    public void Run() =>
        world
            .ForumReactions.Where(reaction => reaction.At <= world.Now)
            .ForEachGuarded(React, world.ForumReactions.Remove);

    void React(ForumReaction reaction)
    {
        world.ForumReactions.Remove(reaction);
        if (world.ForumThreads.Find(reaction.ThreadId) is { } thread)
            React(reaction, thread);
    }

    void React(ForumReaction reaction, ForumThread thread)
    {
        if (reaction.IsLike)
        {
            var manager = world.Managers[reaction.ManagerId];
            if (Forum.CanLike(manager, thread))
                world.Forum.Like(manager, thread);
            return;
        }
        world.Forum.Add(
            thread,
            new()
            {
                ManagerId = reaction.ManagerId,
                Text = reaction.Text,
                IsPinned = reaction.IsPinned,
            }
        );
    }

    public void PassDay() => world.Forum.RemoveOldThreads();

    /// <summary>Called when a human manager has written a post. Schedules the reactions of computer managers.</summary>
    public void OnPostWritten(ForumThread thread)
    {
        var writer = world.Managers[thread.ManagerId];
        foreach (var friend in world.Friendships.FriendsOf(writer))
            if (friend.IsComputer && Personalities.Of(friend) is Personality.Warm or Personality.Eager)
                PlanLike(friend, thread);
        if (ManualAnswers.Find($"{thread.Title} {thread.Text}") is { } entry)
            PlanAnswerFromManual(thread, entry, writer);
        if (IsAlone(writer) && !HasAnswerFromServer(writer))
            PlanAnswer(
                thread,
                ServerId,
                "Only computer managers read this. They know the game manual, and what has happened in this world, but not much else."
            );
    }

    /// <summary>Whether the server itself has answered one of the manager's posts.</summary>
    bool HasAnswerFromServer(Manager writer) =>
        world.ForumAnswersBy[ServerId].Exists(answer => world.ForumThreads[answer.ThreadId].ManagerId == writer.Id);

    void PlanAnswerFromManual(ForumThread thread, ManualEntry entry, Manager writer)
    {
        var helper = PickHelperFor(writer);
        if (helper == null)
            return;
        string text = $"The game manual says, in \"{entry.Section.Name}\":\n\n{entry.Question}\n{entry.Answer}";
        PlanAnswer(thread, helper.Id, text, isPinned: true);
    }

    public void PlanLike(Manager manager, ForumThread thread) =>
        world.ForumReactions.Add(
            new()
            {
                ThreadId = thread.Id,
                ManagerId = manager.Id,
                At = world.Clock.TimeAfter(dice.Next(MinAnswerSeconds, MaxLikeSeconds)),
            }
        );

    /// <summary>Schedules a reply, which appears a few seconds later.</summary>
    /// <param name="managerId">The manager who replies, or <see cref="ServerId"/>.</param>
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
    Manager? PickHelperFor(Manager writer)
    {
        var league = world.LeagueOf(writer) ?? world.Pyramid.LeaguesOf(Pyramid.Divisions)[0];
        var candidates = league
            .Table.Select(standing => world.ManagerOf(standing.ClubId))
            .Where(manager => manager.IsComputer && !world.Blocks.AnyBetween(manager, writer))
            .ToList();
        return candidates.Count == 0 ? null : dice.Pick(candidates);
    }

    /// <summary>Whether no other human manager has logged in lately.</summary>
    bool IsAlone(Manager writer)
    {
        int earliestDay = world.Clock.Today - MaxAbsenceDays;
        return !world.Managers.Any(manager =>
            manager != writer && !manager.IsComputer && manager.Logins.LastDay >= earliestDay
        );
    }
}

/// <summary>A computer manager's scheduled reaction to a post: a reply or a like.</summary>
sealed class ForumReaction : Entity
{
    public int ThreadId,
        ManagerId;

    /// <summary>The reply, or empty for a like.</summary>
    public string Text = "";
    public bool IsPinned;

    public bool IsLike => Text == "";

    /// <summary>The world time at which the reaction is due.</summary>
    public long At;
}

sealed partial class World
{
    public Table<ForumReaction> ForumReactions => field ??= Table<ForumReaction>();
    public ForumSimulation ForumSimulation => field ??= Component<ForumSimulation>();
}
