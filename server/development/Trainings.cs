namespace Vantrel.Server;

/// <summary>
/// Teams train for every league match: a few players, under one focus. Members can put players down for later matches; they
/// train just before those begin.
/// </summary>
sealed class Trainings(World world)
{
    /// <summary>The points that a training brings a young beginner, over all that he trains.</summary>
    const float Effort = 2400;

    /// <summary>
    /// Days after a training until another one brings a player all that it can. So a squad takes turns, and no child is a star in two
    /// seasons.
    /// </summary>
    public const int Rest = 5;

    /// <summary>Who has come further knows how players are trained and matches prepared, even if his club has just come here.</summary>
    public const int LastLevelWithAdvice = 8;

    /// <summary>The number of the match when somebody trains without one.</summary>
    public const int NoMatch = 0;

    /// <summary>Whether a manager who has never let anybody train is shown how it goes.</summary>
    public bool IsFirst(Manager manager) =>
        !manager.Training.HasBegun && Reputations.LevelOf(manager) <= LastLevelWithAdvice && world.MatchTrainingsOf[manager.ClubId].Count == 0;

    public MatchTraining? Of(int clubId, int matchId) => world.MatchTrainingsOf[clubId].Find(training => training.MatchId == matchId);

    /// <summary>Those of a club who are put down for a match and haven't trained for it yet.</summary>
    public List<PlayerToTrain> Waiting(int clubId, int matchId) => Of(clubId, matchId) is not { } training ? []
        : [.. training.Scheduled.Where(put => world.Cricketers.Find(put.PlayerId)?.ClubId == clubId
            && training.Trained.TrueForAll(one => one.PlayerId != put.PlayerId))];

    MatchTraining Open(int clubId, int matchId) =>
        world.MatchTrainings.Change(Of(clubId, matchId) ?? world.MatchTrainings.Add(new() { ClubId = clubId, MatchId = matchId }));

    /// <summary>The part of a training that somebody can take in at a moment.</summary>
    static float FreshnessOf(Cricketer player, long at) => Math.Clamp(1 - (player.RestedAt - at) / (float)(Rest * WorldClock.Day), 1f / Rest, 1);

    /// <summary>He would learn less than half of what he could.</summary>
    public static bool IsTired(Cricketer player, long at) => FreshnessOf(player, at) < .5f;

    /// <summary>What a training would bring somebody in each of its skills.</summary>
    /// <param name="at">When it will be; null: now.</param>
    public IEnumerable<(Skill Skill, int Gain)> Expect(Cricketer player, Focus focus, long? at = null)
    {
        float years = PlayerCards.ExactYears(player, world.Now), effort = Effort * FreshnessOf(player, at ?? world.Now);
        return focus.Skills.Select(part => (part.Skill, Math.Max(0, SkillPoints.Gain(part.Skill.Of(player), years, effort * part.Percent / 100))));
    }

    /// <summary>Who has trained. Whoever has left the game since then makes room, as if he had never trained.</summary>
    public List<TrainedPlayer> Done(MatchTraining? training) => [.. (training?.Trained ?? []).Where(one => world.Cricketers.Find(one.PlayerId) != null)];

    /// <summary>Whether nobody else can train for the match.</summary>
    public bool IsFull(MatchTraining training, Focus focus) => Done(training).Count >= focus.Places;

    /// <summary>Trains a player for a match.</summary>
    public TrainedPlayer Train(Club club, int matchId, Focus focus, Cricketer player, int code)
    {
        var training = Open(club.Id, matchId);
        if (Done(training).Count > 0 && training.FocusId != focus.Id) throw new Refusal(Refusals.FocusIsSet);
        if (IsFull(training, focus)) throw new Refusal(Refusals.TrainingIsFull);
        if (training.Trained.Exists(one => one.PlayerId == player.Id)) throw new Refusal("He has trained for this match already. Choose somebody else!");
        // a plan for another focus is given up
        if (training.FocusId != focus.Id) training.Scheduled = [];
        training.FocusId = focus.Id;
        var own = focus.For(code);
        int before = Ratings.SkillIndex(player);
        var gains = Expect(player, own).ToList();
        world.SquadLog.Watch(player, () =>
        {
            foreach (var (skill, gain) in gains) skill.Set(world.Cricketers.Change(player), skill.Of(player) + gain);
        });
        world.Cricketers.Change(player).RestedAt = world.Now + Rest * WorldClock.Day;
        var trained = new TrainedPlayer
        {
            PlayerId = player.Id, Focus = own.Name, Increase = Ratings.SkillIndex(player) - before,
            Gains = gains.ToDictionary(entry => entry.Skill.Key, entry => entry.Gain),
        };
        training.Trained.Add(trained);
        world.SquadLog.NoteTraining(player, own, trained.Increase);
        if (club.ManagerId != 0)
        {
            var manager = world.Managers.Change(world.Managers[club.ManagerId]);
            manager.Training.HasBegun = true;
            world.Deeds.Note(manager, Deeds.Training);
        }
        return trained;
    }

    /// <summary>Puts players down for a later match, in place of all who were.</summary>
    public void Schedule(Club club, LeagueMatch match, Focus focus, List<PlayerToTrain> players)
    {
        if (players.Count > focus.Places) throw new Refusal($"Only {focus.Places} players can be trained for a match.");
        if (Of(club.Id, match.Id) is { Trained.Count: > 0 }) throw new Refusal("The training for this match has begun already.");
        var training = Open(club.Id, match.Id);
        (training.FocusId, training.Scheduled) = (focus.Id, players);
    }

    /// <summary>A match is about to begin: whoever is put down for it trains now, and trainings that nobody can ask about any more are forgotten.</summary>
    public void Prepare(LeagueMatch match)
    {
        foreach (int clubId in match.ClubIds.Where(world.IsManaged))
        {
            if (Of(clubId, match.Id) is { } training && Focus.Find(training.FocusId) is { } focus)
                foreach (var put in Waiting(clubId, match.Id).Take(focus.Places - Done(training).Count))
                    if (focus.Suits(world.Cricketers[put.PlayerId]))
                        Train(world.Clubs[clubId], match.Id, focus, world.Cricketers[put.PlayerId], put.Code);
            foreach (var old in world.MatchTrainingsOf[clubId].Where(old => world.Matches.Find(old.MatchId) is not { Status: MatchStatus.Future }))
                world.MatchTrainings.Remove(old);
        }
    }
}

/// <summary>What a club has trained for a match.</summary>
sealed class MatchTraining : Entity
{
    public int ClubId, MatchId, FocusId;
    public List<TrainedPlayer> Trained = [];

    /// <summary>Players who are put down for it.</summary>
    public List<PlayerToTrain> Scheduled = [];
}

/// <summary>Somebody who is to train, with the code that says what.</summary>
sealed class PlayerToTrain
{
    public int PlayerId, Code;
}

sealed class TrainedPlayer
{
    public int PlayerId;

    /// <summary>What he has trained himself.</summary>
    public string Focus = "";

    /// <summary>Of his skill index.</summary>
    public int Increase;

    /// <summary>Points, by the keys of the skills.</summary>
    public Dictionary<string, int> Gains = [];
}

/// <summary>What is remembered of a manager's training.</summary>
sealed class TrainingBook : IManagerBook
{
    /// <summary>Whether he has let somebody train.</summary>
    public bool HasBegun;

    public IManagerBook Arrive(Arrival arrival) => this;
}

sealed partial class Manager
{
    public TrainingBook Training = new();
}

sealed partial class World
{
    public Table<MatchTraining> MatchTrainings => field ??= Table<MatchTraining>();
    public Index<int, MatchTraining> MatchTrainingsOf => field ??= MatchTrainings.By(training => training.ClubId);
    public Trainings Trainings => field ??= Part<Trainings>();
}
