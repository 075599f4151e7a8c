namespace Vantrel.Server;

/// <summary>
/// Logs how the players of human managers change: the levels that they gain or lose, and the results of their training.
/// </summary>
sealed class SquadLog(World world)
{
    /// <summary>
    /// The number of a club's latest changes that are listed. Older ones are only kept if they are milestones or
    /// training sessions.
    /// </summary>
    const int MaxListed = 240;

    /// <summary>
    /// The number of milestones that are kept for each club. The same number of training sessions is kept.
    /// </summary>
    const int MaxMilestonesPerClub = 600;

    /// <summary>The levels that are logged: those of all skills, and of experience, form and fitness.</summary>
    static readonly (string Key, Func<Cricketer, int> Of)[] levels =
    [
        .. Skill.All.Select(skill =>
            (skill.Key, (Func<Cricketer, int>)(player => SkillPoints.LevelOf(skill.PointsOf(player))))
        ),
        ("experience", player => SkillPoints.LevelOf(player.Experience)),
        ("form", player => SkillPoints.LevelOf(player.Form)),
        ("fitness", player => SkillPoints.LevelOf(player.Fitness)),
    ];

    /// <summary>
    /// The latest changes in a club's squad, latest first. Only whole days are returned, so that a day's entries don't
    /// disappear one by one when new ones are added.
    /// </summary>
    public IEnumerable<SquadChange> LatestChangesOf(Club club)
    {
        var changes = world.SquadChangesOf[club.Id];
        int firstDay = changes.Count > MaxListed ? world.Clock.DayOf(changes[^MaxListed].At) : 0;
        return changes.AsEnumerable().Reverse().TakeWhile(change => world.Clock.DayOf(change.At) >= firstDay);
    }

    /// <summary>
    /// The skill levels that a player has gained at his current club and not lost since, latest first.
    /// </summary>
    public IEnumerable<SquadChange> MilestonesOf(Cricketer player)
    {
        var milestones = world
            .SquadChangesOf[player.ClubId]
            .FindAll(change => change.PlayerId == player.Id && IsMilestone(change) && !HasBeenLost(change));
        milestones.Reverse();
        return milestones;

        bool HasBeenLost(SquadChange change) => levels.First(level => level.Key == change.Skill).Of(player) < change.To;
    }

    /// <summary>The training sessions of a club, the latest first.</summary>
    public IEnumerable<SquadChange> TrainingsOf(Club club) =>
        world.SquadChangesOf[club.Id].AsEnumerable().Reverse().Where(IsTraining);

    static bool IsTraining(SquadChange change) => change.Focus != "";

    static bool IsMilestone(SquadChange change) =>
        !IsTraining(change) && change.To > change.From && !IsTemporary(change);

    static bool IsTemporary(SquadChange change) => change.Skill is "form" or "fitness";

    /// <summary>Applies a change to a player, and logs the levels that he gains or loses through it.</summary>
    public void ApplyAndLog(Cricketer player, Action change)
    {
        if (world.Clubs.Find(player.ClubId) is not { } club || !world.IsHumanClub(club.Id))
        {
            change();
            return;
        }
        int[] levelsBefore = [.. levels.Select(level => level.Of(player))];
        change();
        foreach (var (level, before) in levels.Zip(levelsBefore))
        {
            int now = level.Of(player);
            if (now == before)
                continue;
            Add(
                player,
                new()
                {
                    Skill = level.Key,
                    From = before,
                    To = now,
                }
            );
        }
    }

    public void NoteTraining(Cricketer player, FocusArea focus, int increase)
    {
        if (!world.IsHumanClub(player.ClubId))
            return;
        var skill = focus.Skills[0].Skill;
        int level = SkillPoints.LevelOf(skill.PointsOf(player));
        Add(
            player,
            new()
            {
                Focus = focus.Name,
                Increase = increase,
                Skill = skill.Key,
                From = level,
                To = level,
            }
        );
    }

    void Add(Cricketer player, SquadChange change)
    {
        change.PlayerId = player.Id;
        change.ClubId = player.ClubId;
        change.At = world.Clock.Unix;
        if (IsTemporary(change) && FindEarlierToday(change) is { } earlier)
        {
            // form and fitness get a single entry per day, from the day's first level to its latest, so this change
            // replaces the earlier one
            change.From = earlier.From;
            world.SquadChanges.Remove(earlier);
            if (change.From == change.To)
                return;
        }
        world.SquadChanges.Add(change);
        RemoveOldest(change);
    }

    SquadChange? FindEarlierToday(SquadChange change) =>
        world
            .SquadChangesOf[change.ClubId]
            .FindLast(other =>
                other.PlayerId == change.PlayerId
                && other.Skill == change.Skill
                && world.Clock.DayOf(other.At) == world.Clock.DayOf(change.At)
            );

    /// <summary>Removes the club's oldest change of the same kind if there are too many.</summary>
    void RemoveOldest(SquadChange added)
    {
        bool isMilestone = IsMilestone(added);
        bool isTraining = IsTraining(added);
        var sameKind = world
            .SquadChangesOf[added.ClubId]
            .FindAll(change => IsMilestone(change) == isMilestone && IsTraining(change) == isTraining);
        int maxCount = isMilestone || isTraining ? MaxMilestonesPerClub : MaxListed;
        if (sameKind.Count > maxCount)
            world.SquadChanges.Remove(sameKind[0]);
    }
}

/// <summary>
/// An entry in the <see cref="SquadLog"/>: either a change in a player's level or, if <see cref="Focus"/> is set, a
/// training session. A session is stored with the main skill of the focus. Both <see cref="From"/> and <see cref="To"/>
/// are then the player's level in that skill after the session.
/// </summary>
sealed class SquadChange : Entity
{
    public int ClubId,
        PlayerId;

    /// <summary>When the change happened, in real Unix time.</summary>
    public long At;
    public string Skill = "";
    public int From,
        To;
    public string Focus = "";
    public int Increase;
}

sealed partial class World
{
    public Table<SquadChange> SquadChanges => field ??= Table<SquadChange>();
    public Index<int, SquadChange> SquadChangesOf => field ??= SquadChanges.IndexBy(change => change.ClubId);
    public SquadLog SquadLog => field ??= Component<SquadLog>();
}
