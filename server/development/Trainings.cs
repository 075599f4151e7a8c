namespace Vantrel.Server;

/// <summary>
/// Before every league match, a few players of each team can train, all with the same focus. Members can also schedule
/// players for later matches. These players train just before the match begins.
/// </summary>
sealed class Trainings(World world)
{
    /// <summary>
    /// The points that a young beginner gains from a training session, in all skills of the focus together.
    /// </summary>
    const float Effort = 2400;

    /// <summary>
    /// How many days after a training session a player gets the full benefit of the next one. This delay makes managers
    /// train different players each time, and keeps young players from becoming stars within two seasons.
    /// </summary>
    public const int RestDays = 5;

    /// <summary>
    /// The last manager level at which training and preparation are explained. Managers above this level know how they
    /// work, even if their club has only just come to this server.
    /// </summary>
    public const int LastLevelWithAdvice = 8;

    /// <summary>The match ID of a training session that isn't for a match.</summary>
    public const int NoMatch = 0;

    /// <summary>Whether the manager has never trained a player, and still has to be shown how it works.</summary>
    public bool HasNeverTrained(Manager manager) =>
        !manager.Training.HasBegun
        && Reputations.LevelOf(manager) <= LastLevelWithAdvice
        && world.MatchTrainingsOf[manager.ClubId].Count == 0;

    public MatchTraining? Of(int clubId, int matchId) =>
        world.MatchTrainingsOf[clubId].Find(training => training.MatchId == matchId);

    /// <summary>The players of a club who are scheduled to train for a match and haven't done so yet.</summary>
    public List<PlayerToTrain> WaitingPlayers(int clubId, int matchId) =>
        Of(clubId, matchId) is not { } training
            ? []
            :
            [
                .. training.Scheduled.Where(put =>
                    world.Cricketers.Find(put.PlayerId)?.ClubId == clubId
                    && training.Trained.TrueForAll(one => one.PlayerId != put.PlayerId)
                ),
            ];

    MatchTraining GetOrCreate(int clubId, int matchId) =>
        world.MatchTrainings.Edit(
            Of(clubId, matchId) ?? world.MatchTrainings.Add(new() { ClubId = clubId, MatchId = matchId })
        );

    /// <summary>
    /// The fraction of a training session's full effect that a player would get at a given time. The fraction grows
    /// while he rests.
    /// </summary>
    static float FreshnessOf(Cricketer player, long at) =>
        Math.Clamp(1 - (player.RestedAt - at) / (float)(RestDays * WorldClock.Day), 1f / RestDays, 1);

    /// <summary>
    /// Whether a player has trained so recently that he would learn less than half as much as when he is rested.
    /// </summary>
    public static bool IsTired(Cricketer player, long at) => FreshnessOf(player, at) < .5f;

    /// <summary>The points that a player would gain from a training session, for each skill of the focus.</summary>
    /// <param name="at">The world time of the training, or null for now.</param>
    public IEnumerable<(Skill Skill, int Gain)> ExpectedGains(Cricketer player, FocusArea focus, long? at = null)
    {
        float years = PlayerCards.AgeInYears(player, world.Now);
        float effort = Effort * FreshnessOf(player, at ?? world.Now);
        return focus.Skills.Select(part =>
            (part.Skill, Math.Max(0, SkillPoints.Gain(part.Skill.Of(player), years, effort * part.Percent / 100)))
        );
    }

    /// <summary>
    /// The players who have trained. Those who have since left the game don't count, so others can take their places.
    /// </summary>
    public List<TrainedPlayer> TrainedPlayersIn(MatchTraining? training) =>
        [.. (training?.Trained ?? []).Where(one => world.Cricketers.Find(one.PlayerId) != null)];

    /// <summary>Whether nobody else can train for the match.</summary>
    public bool IsFull(MatchTraining training, FocusArea focus) => TrainedPlayersIn(training).Count >= focus.MaxPlayers;

    public TrainedPlayer Train(Club club, int matchId, FocusArea focus, Cricketer player, int code)
    {
        var training = GetOrCreate(club.Id, matchId);
        if (TrainedPlayersIn(training).Count > 0 && training.FocusId != focus.Id)
            throw new Refusal(Refusals.FocusIsSet);
        if (IsFull(training, focus))
            throw new Refusal(Refusals.TrainingIsFull);
        if (training.Trained.Exists(one => one.PlayerId == player.Id))
            throw new Refusal("He has already trained for this match. Choose somebody else!");
        // all players train the same focus before a match, so a new focus cancels what was scheduled for the old one
        if (training.FocusId != focus.Id)
            training.Scheduled = [];
        training.FocusId = focus.Id;
        var own = focus.ForPlayer(code);
        int before = Ratings.SkillIndex(player);
        var gains = ExpectedGains(player, own).ToList();
        world.SquadLog.ApplyAndLog(player, () =>
        {
            foreach (var (skill, gain) in gains)
                skill.Set(world.Cricketers.Edit(player), skill.Of(player) + gain);
        });
        world.Cricketers.Edit(player).RestedAt = world.Now + RestDays * WorldClock.Day;
        var trained = new TrainedPlayer
        {
            PlayerId = player.Id,
            Focus = own.Name,
            Increase = Ratings.SkillIndex(player) - before,
            Gains = gains.ToDictionary(entry => entry.Skill.Key, entry => entry.Gain),
        };
        training.Trained.Add(trained);
        world.SquadLog.NoteTraining(player, own, trained.Increase);
        if (club.ManagerId != 0)
        {
            var manager = world.Managers.Edit(world.Managers[club.ManagerId]);
            manager.Training.HasBegun = true;
            world.Actions.Record(manager, Actions.Training);
        }
        return trained;
    }

    /// <summary>Schedules players to train for a later match, in place of those scheduled before.</summary>
    public void Schedule(Club club, ClubMatch match, FocusArea focus, List<PlayerToTrain> players)
    {
        if (players.Count > focus.MaxPlayers)
            throw new Refusal($"Only {focus.MaxPlayers} players can train for a match.");
        if (Of(club.Id, match.Id) is { Trained.Count: > 0 })
            throw new Refusal("Training for this match has already begun.");
        var training = GetOrCreate(club.Id, match.Id);
        training.FocusId = focus.Id;
        training.Scheduled = players;
    }

    /// <summary>
    /// Called when a match is about to begin. Trains the players scheduled for it, and deletes the training sessions of
    /// matches that have begun.
    /// </summary>
    public void TrainScheduled(ClubMatch match)
    {
        foreach (int clubId in match.ClubIds.Where(world.IsHumanClub))
        {
            if (Of(clubId, match.Id) is { } training && FocusArea.Find(training.FocusId) is { } focus)
                foreach (
                    var scheduled in WaitingPlayers(clubId, match.Id)
                        .Take(focus.MaxPlayers - TrainedPlayersIn(training).Count)
                )
                    if (focus.Suits(world.Cricketers[scheduled.PlayerId]))
                        Train(
                            world.Clubs[clubId],
                            match.Id,
                            focus,
                            world.Cricketers[scheduled.PlayerId],
                            scheduled.Code
                        );
            foreach (
                var old in world
                    .MatchTrainingsOf[clubId]
                    .Where(old => world.Matches.Find(old.MatchId) is not { Status: MatchStatus.Future })
            )
                world.MatchTrainings.Remove(old);
        }
    }
}

/// <summary>A club's training for a match.</summary>
sealed class MatchTraining : Entity
{
    public int ClubId,
        MatchId,
        FocusId;
    public List<TrainedPlayer> Trained = [];

    /// <summary>The players who are to train just before the match.</summary>
    public List<PlayerToTrain> Scheduled = [];
}

/// <summary>
/// A player scheduled for training, and the code of what he will train: one of the <see cref="TrainingCodes"/>.
/// </summary>
sealed class PlayerToTrain
{
    public int PlayerId,
        Code;
}

sealed class TrainedPlayer
{
    public int PlayerId;

    /// <summary>The focus on which the player trained. In individual training, it can differ from the team's.</summary>
    public string Focus = "";

    /// <summary>The increase in the player's skill index.</summary>
    public int Increase;

    /// <summary>The points gained, by skill key.</summary>
    public Dictionary<string, int> Gains = [];
}

/// <summary>The training data that is stored for each manager.</summary>
sealed class TrainingBook : IManagerData
{
    /// <summary>Whether the manager has ever trained a player.</summary>
    public bool HasBegun;

    public IManagerData Import(ImportContext context) => this;
}

sealed partial class Manager
{
    public TrainingBook Training = new();
}

sealed partial class World
{
    public Table<MatchTraining> MatchTrainings => field ??= Table<MatchTraining>();
    public Index<int, MatchTraining> MatchTrainingsOf => field ??= MatchTrainings.IndexBy(training => training.ClubId);
    public Trainings Trainings => field ??= Component<Trainings>();
}
