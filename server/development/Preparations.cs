namespace Vantrel.Server;

/// <summary>
/// How well a manager has prepared his club for its next league match: three things can be done for each. A prepared side
/// plays a little better, and whoever does them all is paid.
/// </summary>
sealed class Preparations(World world)
{
    const int Reward = 1, FiveOvers = 2, LevelOfGym = 6;
    const string Lineup = "SET LINE-UP";

    /// <summary>What a side gains by full preparation, in percent of its stars.</summary>
    const int Boost = 4;

    static readonly (string Name, string Color)[] words = [("Poor", "#E9551EFF"), ("Decent", "#FFC93CFF"), ("Good", "#9AED00FF"), ("Superb", "#47ED00FF")];

    /// <summary>The league match for which he can prepare; null: there is none.</summary>
    public LeagueMatch? Next(Manager manager) => world.MatchesAheadOf(manager.ClubId).FirstOrDefault(match => match.LeagueId != 0);

    /// <summary>Whether a new manager's club is still to play its first league match.</summary>
    public bool IsFirst(Manager manager) => Reputations.LevelOf(manager) <= Trainings.LastLevelWithAdvice
        && world.Qualifiers.IsNewcomer(world.Clubs[manager.ClubId])
        && !world.MatchesOf(manager.ClubId).Any(match => match.Status != MatchStatus.Future && match.LeagueId != 0);

    List<(string Name, string Page, bool IsDone)> Tasks(Manager manager, LeagueMatch match)
    {
        var since = DoneFor(match, manager);
        var club = world.Clubs[manager.ClubId];
        bool hasLineup = since.HasLineup || world.Orders.ForMatch(club, match.Id) != null;
        bool trains = world.Trainings.Of(club.Id, match.Id) is { Trained.Count: > 0 } || world.Trainings.Waiting(club.Id, match.Id).Count > 0;
        return
        [
            ("TRAIN PLAYERS", PageNames.Training, trains),
            (Lineup, PageNames.SetOrder, hasLineup),
            Reputations.LevelOf(manager) < LevelOfGym
                ? (since.FiveOvers == 1 ? "PLAY ONE MORE 5-OVER MATCH" : "PLAY TWO 5-OVER MATCHES", Ground(manager), since.FiveOvers >= FiveOvers)
                : ("USE GYM", PageNames.Gym, since.HasWorkedOut),
        ];
    }

    /// <summary>Where matches of five overs are worth most to him: once the ladder has paid all that it pays on a day, abroad.</summary>
    string Ground(Manager manager) => world.Ladder.GoalOf(manager).Left > 0 ? PageNames.F5Ladder : PageNames.WorldTour;

    /// <summary>
    /// Whoever watches his league has no time for two five-over matches in between:
    /// one that was too few for the last match counts for the next.
    /// </summary>
    static Prepared DoneFor(LeagueMatch match, Manager manager) => manager.Prepared.MatchId == match.Id ? manager.Prepared
        : new() { MatchId = match.Id, FiveOvers = manager.Prepared.FiveOvers % FiveOvers };

    /// <summary>Something has been done that may prepare the next match.</summary>
    public void Watch(Manager manager, string deed)
    {
        if (deed is not (Deeds.Training or Deeds.SetLineup or Deeds.GymSession or Deeds.FiveOverMatch) || Next(manager) is not { } match) return;
        var prepared = Open(manager, match);
        prepared.HasWorkedOut |= deed == Deeds.GymSession;
        if (deed == Deeds.FiveOverMatch) prepared.FiveOvers++;
        PayOnce(manager, match, prepared);
    }

    void PayOnce(Manager manager, LeagueMatch match, Prepared prepared)
    {
        if (prepared.IsPaid || !Tasks(manager, match).TrueForAll(task => task.IsDone)) return;
        prepared.IsPaid = true;
        world.Bank.PayGlintcoins(manager, Reward, "Your club is fully prepared");
        world.Popups.Add(manager, NewsKind.Prepared, Reward, "Fully prepared for a league match!");
    }

    /// <summary>He has set the side that plays whenever he sets no other one. One for a cup or a friendly alone prepares no league match.</summary>
    public void KeepSide(Manager manager)
    {
        if (Next(manager) is { } match) Open(manager, match).HasLineup = true;
    }

    /// <summary>He looks at his line-up for a match. A kept side that can play it as it is needn't be saved again to prepare it.</summary>
    public void Look(Manager manager, LeagueMatch match)
    {
        if (Next(manager) != match || DoneFor(match, manager).HasLineup || !world.Orders.Stands(world.Clubs[manager.ClubId], match)) return;
        var prepared = Open(manager, match);
        prepared.HasLineup = true;
        PayOnce(manager, match, prepared);
    }

    /// <summary>His club plays in another league now: what he has done for the match that he would have played holds for the one in its place.</summary>
    public void Move(Manager manager, LeagueMatch? from)
    {
        if (from == null || Next(manager) is not { } match) return;
        if (manager.Prepared.MatchId == from.Id) world.Managers.Change(manager).Prepared.MatchId = match.Id;
        if (world.Trainings.Of(manager.ClubId, from.Id) is { } training) world.MatchTrainings.Change(training).MatchId = match.Id;
    }

    Prepared Open(Manager manager, LeagueMatch match) => world.Managers.Change(manager).Prepared = DoneFor(match, manager);

    /// <summary>What a club's players gain in a match by its preparation, in percent.</summary>
    public int BoostOf(Club club, LeagueMatch match)
    {
        if (match.LeagueId == 0 || !world.IsManaged(club.Id)) return 0;
        var tasks = Tasks(world.Managers[club.ManagerId], match);
        return Boost * tasks.Count(task => task.IsDone) / tasks.Count;
    }

    /// <summary>What preparation has been worth in a match that is over.</summary>
    /// <param name="boost">In percent.</param>
    public static string Tell(int boost) => boost switch
    {
        0 => $"You hadn't prepared for this match. Do it for the next one, and your players are up to {Boost}% stronger.",
        < Boost => $"You had prepared for this match: your players were {boost}% stronger. Whoever does all three tasks gets {Boost}%.",
        _ => $"You were fully prepared for this match: your players were {Boost}% stronger.",
    };

    /// <summary>The state of the next match's preparation.</summary>
    public PreparationBarData Show(Manager manager)
    {
        if (Next(manager) is not { } match) return new();
        var tasks = Tasks(manager, match);
        int done = tasks.Count(task => task.IsDone);
        // a side that he keeps is only looked at
        int lineup = tasks.FindIndex(task => task is { Name: Lineup, IsDone: false });
        if (lineup >= 0 && world.Orders.Stands(world.Clubs[manager.ClubId], match)) tasks[lineup] = tasks[lineup] with { Name = "CHECK LINE-UP" };
        return new()
        {
            // what has been undone since, or has taken the place of another task, can be done for the boost alone
            StopGivingCreditForPreparationBarCompletion = DoneFor(match, manager).IsPaid, ShowMatchBoost = true,
            PreparationBarFillPercentage = done == tasks.Count ? 1 : MathF.Round(done / 3f - .004f, 2),
            PreparationText = words[done].Name, ColorCode = words[done].Color, PreparationTextColor = words[done].Color,
            CorrespondingMatchId = match.Id, CreditsToBeGivenAfterCompletion = Reward, TimeLeftForCorrespondingMatch = world.Clock.SecondsTo(match.StartsAt),
            MatchNumber = match.Round + 1, TrainingDone = tasks[0].IsDone,
            ToolTipList = [.. tasks.Select(task => new PreparationToolTipsData
            {
                Name = task.Name, PrefabPath = task.Page,
                Type = task.Page is PageNames.F5Ladder or PageNames.WorldTour ? "PLAY_2_F5" : task.Name.Replace(' ', '_'),
                Value = task.IsDone ? 1 : 0,
                BundleData = BundleData.OfId(match.Id),
            })],
        };
    }

    /// <summary>The same for who has just played five overs: when his club is playing in its league right now, that is what he hears of.</summary>
    public PreparationBarData ShowAfterFiveOvers(Manager manager) =>
        world.MatchesOf(manager.ClubId).Find(match => match.Status == MatchStatus.Live && match.LeagueId != 0) is { } live
            ? new() { PreparationBarFillPercentage = 0, CorrespondingMatchId = live.Id } : Show(manager);

    /// <summary>Writes how the next match stands on the answer to what may have prepared it.</summary>
    public T Enter<T>(T answer, Manager manager) where T : PreparationAnswer
    {
        answer.PreparationBarData = Show(manager);
        (answer.OpponentTeamName, answer.OddsOfWinningBeforeTheAction, answer.OddsOfWinning) = Odds(manager);
        return answer;
    }

    /// <summary>Against whom, and the chances in percent with one task fewer and as they are.</summary>
    public (string Opponent, int Before, int Now) Odds(Manager manager)
    {
        if (Next(manager) is not { } match) return ("", 0, 0);
        var club = world.Clubs[manager.ClubId];
        return (world.Clubs[match.OpponentOf(club.Id)].Name, Strength.PercentOf(ChanceOf(club, match, undone: Boost / 3f)),
            Strength.PercentOf(ChanceOf(club, match)));
    }

    /// <summary>
    /// A club's chance of winning a match that is still to come, from 0 to 1: by those who play, as form, fitness and preparation leave them.
    /// </summary>
    /// <param name="undone">What its preparation would lack, in percent.</param>
    public double ChanceOf(Club club, LeagueMatch match, float undone = 0)
    {
        return Core.Odds.Of(SideOf(club, undone), SideOf(world.Clubs[match.OpponentOf(club.Id)], undone: 0));

        (float Batting, float Bowling) SideOf(Club side, float undone)
        {
            var stars = Strength.Of(side, world, match, inMatch: true);
            float prepared = 1 + Math.Max(0, BoostOf(side, match) - undone) / 100;
            return (stars.Batting * prepared, stars.Bowling * prepared);
        }
    }
}

/// <summary>What a manager has done for his next match.</summary>
sealed class Prepared : IManagerBook
{
    public int MatchId, FiveOvers;
    public bool HasLineup, HasWorkedOut, IsPaid;

    /// <summary>The match stays behind.</summary>
    public IManagerBook Arrive(Arrival arrival) => new Prepared();
}

sealed partial class Manager
{
    public Prepared Prepared = new();
}

sealed partial class World
{
    public Preparations Preparations => field ??= Part<Preparations>();
}
