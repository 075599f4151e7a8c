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
    const float Effort = 330;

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

    public MatchTraining? TrainingFor(int clubId, int matchId) =>
        world.MatchTrainingsOf[clubId].Find(training => training.MatchId == matchId);

    /// <summary>The players of a club who are scheduled to train for a match and haven't done so yet.</summary>
    public List<PlayerToTrain> FindWaitingPlayers(int clubId, int matchId)
    {
        if (TrainingFor(clubId, matchId) is not { } training)
            return [];
        return training.Scheduled.FindAll(scheduled =>
            world.Cricketers.Find(scheduled.PlayerId)?.ClubId == clubId && !training.HasTrained(scheduled.PlayerId)
        );
    }

    /// <summary>
    /// Whether the manager can train anybody now. Once all places for the next league match are taken, they have to
    /// wait until it begins.
    /// </summary>
    public bool CanTrainAnybody(Manager manager)
    {
        if (HasNeverTrained(manager))
            return true;
        if (world.Preparations.NextMatchOf(manager) is not { } match)
            return false;
        if (TrainingFor(manager.ClubId, match.Id) is not { } training || TrainedPlayersIn(training).Count == 0)
            return true;
        var focus = FocusArea.Find(training.FocusId)!;
        var squad = world.PlayersOf(world.Clubs[manager.ClubId]);
        return !IsFull(training, focus)
            && squad.Exists(player => focus.Suits(player) && !training.HasTrained(player.Id));
    }

    MatchTraining GetOrCreate(int clubId, int matchId)
    {
        var training = TrainingFor(clubId, matchId)
            ?? world.MatchTrainings.Add(new() { ClubId = clubId, MatchId = matchId });
        return world.MatchTrainings.Edit(training);
    }

    /// <summary>
    /// The fraction of a training session's full effect that a player would get at a given time. The fraction grows
    /// while he rests.
    /// </summary>
    static float FreshnessOf(Cricketer player, long at)
    {
        float missingRest = (player.RestedAt - at) / (float)(RestDays * WorldClock.Day);
        return Math.Clamp(1 - missingRest, 1f / RestDays, 1);
    }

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
        {
            int gain = SkillPoints.CalculateGain(part.Skill.PointsOf(player), years, effort * part.Percent / 100);
            return (part.Skill, Math.Max(0, gain));
        });
    }

    /// <summary>
    /// The players who have trained. Those who have since left the game don't count, so others can take their places.
    /// </summary>
    public List<TrainedPlayer> TrainedPlayersIn(MatchTraining? training) =>
        training?.Trained.FindAll(trained => world.Cricketers.Find(trained.PlayerId) != null) ?? [];

    /// <summary>Whether nobody else can train for the match.</summary>
    public bool IsFull(MatchTraining training, FocusArea focus) => TrainedPlayersIn(training).Count >= focus.MaxPlayers;

    /// <summary>Trains a player for a match.</summary>
    /// <param name="code">One of the <see cref="TrainingCodes"/>: what he trains if the focus is individual.</param>
    public TrainedPlayer Train(Club club, int matchId, FocusArea focus, Cricketer player, int code)
    {
        var training = GetOrCreate(club.Id, matchId);
        EnsureCanTrain(training, focus, player);
        SetFocus(training, focus);

        var ownFocus = focus.ForPlayer(code);
        var trained = Improve(player, ownFocus);
        training.Trained.Add(trained);
        world.SquadLog.NoteTraining(player, ownFocus, trained.Increase);
        if (club.ManagerId != 0)
        {
            var manager = world.Managers.Edit(world.Managers[club.ManagerId]);
            manager.Training.HasBegun = true;
            world.Actions.Record(manager, Actions.Training);
        }
        return trained;
    }

    /// <exception cref="Refusal">The player can't train this focus before the match any more.</exception>
    void EnsureCanTrain(MatchTraining training, FocusArea focus, Cricketer player)
    {
        if (TrainedPlayersIn(training).Count > 0 && training.FocusId != focus.Id)
            throw new Refusal(Refusals.FocusIsSet);
        if (IsFull(training, focus))
            throw new Refusal(Refusals.TrainingIsFull);
        if (training.HasTrained(player.Id))
            throw new Refusal("He has already trained for this match. Choose somebody else!");
    }

    /// <summary>
    /// Sets the focus on which all players train before a match. A new focus cancels what was scheduled for the old
    /// one.
    /// </summary>
    static void SetFocus(MatchTraining training, FocusArea focus)
    {
        if (training.FocusId != focus.Id)
            training.Scheduled = [];
        training.FocusId = focus.Id;
    }

    /// <summary>Improves a player's skills by what he gains from a training session.</summary>
    TrainedPlayer Improve(Cricketer player, FocusArea focus)
    {
        int skillIndexBefore = Ratings.SkillIndex(player);
        var gains = ExpectedGains(player, focus).ToList();
        world.Cricketers.Edit(player);
        world.SquadLog.ApplyAndLog(player, () =>
        {
            foreach (var (skill, gain) in gains)
                skill.SetPoints(player, skill.PointsOf(player) + gain);
        });
        player.RestedAt = world.Now + RestDays * WorldClock.Day;
        return new()
        {
            PlayerId = player.Id,
            Focus = focus.Name,
            Increase = Ratings.SkillIndex(player) - skillIndexBefore,
            Gains = gains.ToDictionary(entry => entry.Skill.Key, entry => entry.Gain),
        };
    }

    /// <summary>Schedules players to train for a later match, in place of those scheduled before.</summary>
    public void Schedule(Club club, ClubMatch match, FocusArea focus, List<PlayerToTrain> players)
    {
        if (players.Count > focus.MaxPlayers)
            throw new Refusal($"Only {focus.MaxPlayers} players can train for a match.");
        if (TrainingFor(club.Id, match.Id) is { Trained.Count: > 0 })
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
            if (TrainingFor(clubId, match.Id) is { } training)
                TrainWaitingPlayers(training);
            foreach (var old in world.MatchTrainingsOf[clubId])
                if (world.Matches.Find(old.MatchId) is not { Status: MatchStatus.Future })
                    world.MatchTrainings.Remove(old);
        }
    }

    void TrainWaitingPlayers(MatchTraining training)
    {
        if (FocusArea.Find(training.FocusId) is not { } focus)
            return;
        int freePlaces = focus.MaxPlayers - TrainedPlayersIn(training).Count;
        foreach (var scheduled in FindWaitingPlayers(training.ClubId, training.MatchId).Take(freePlaces))
        {
            var player = world.Cricketers[scheduled.PlayerId];
            if (focus.Suits(player))
                Train(world.Clubs[training.ClubId], training.MatchId, focus, player, scheduled.Code);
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

    public bool HasTrained(int playerId) => Trained.Exists(trained => trained.PlayerId == playerId);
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
