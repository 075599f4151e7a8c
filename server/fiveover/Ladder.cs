namespace Vantrel.Server;

/// <summary>The ranking of all clubs in five-over matches, and what it brings to climb it.</summary>
sealed class Ladder(World world)
{
    /// <summary>Wins of a day that are rewarded, and what a season brings at most.</summary>
    public const int RewardedWins = DailyTasks.Wins, MoneyOfASeason = 2_000_000, ReputationOfASeason = 3000;

    /// <summary>What a new manager's first wins bring instead, and the last of them on top.</summary>
    public const int QuestWins = 3, QuestMoney = 20_000, QuestEndMoney = 300_000;

    public const int StartRating = 300;
    const int Volatility = 48, LeastForAWin = 4;

    /// <summary>What a star more in a side is worth. A side that is 20 stars stronger wins nine matches out of ten.</summary>
    const int PointsOfAStar = 18;

    /// <summary>Seasons away from the ladder after which a manager has to join it again.</summary>
    const int LongestAbsence = 1;

    // how many stars more than the manager's own six the offered opponents have, about
    static readonly int[] offers = [-6, 0, 6];
    const int ChoicesOfAnOffer = 4;

    /// <summary>
    /// The computer's clubs mostly meet others that aren't much further away than this. If only equals met, luck would carry
    /// the ratings further and further from what the clubs can do.
    /// </summary>
    const int NearPoints = 1500;

    public static bool IsOnQuest(Manager manager) => manager.FiveOvers.Wins < QuestWins;

    public bool HasLeft(Manager manager) => world.Calendar.Season - manager.FiveOvers.Season > LongestAbsence;

    /// <summary>The manager's record, which counts for this season from now on.</summary>
    public FiveOverRecord Join(Manager manager)
    {
        var record = manager.FiveOvers;
        if (record.Season == world.Calendar.Season) return record;
        world.Managers.Change(manager);
        (record.Season, record.MoneyOfSeason, record.ReputationOfSeason) = (world.Calendar.Season, 0, 0);
        return record;
    }

    public int RewardedWinsLeft(Manager manager) => Math.Max(0, RewardedWins - world.DailyTasks.Today(manager).FiveOverWins);

    /// <summary>What the next win brings, as far as the limits of the day and of the season allow.</summary>
    public (int Money, int Reputation) NextReward(Manager manager)
    {
        if (RewardedWinsLeft(manager) == 0) return default;
        var record = Join(manager);
        var tier = LadderTier.Of(world.Clubs[manager.ClubId].Rating);
        int money = !IsOnQuest(manager) ? tier.Money : record.Wins + 1 < QuestWins ? QuestMoney : QuestMoney + QuestEndMoney;
        return (Math.Clamp(MoneyOfASeason - record.MoneyOfSeason, 0, money), Math.Clamp(ReputationOfASeason - record.ReputationOfSeason, 0, tier.Reputation));
    }

    /// <summary>From 0, an easy win, over .5, an even match, to 1.</summary>
    public float Difficulty(Club club, Club opponent) => (float)Chance(PointsOfAStar * (StrengthOf(opponent) - StrengthOf(club)));

    /// <summary>To win, for a side that is so many points ahead.</summary>
    static double Chance(double lead) => 1 / (1 + Math.Pow(10, -lead / 400));

    float StrengthOf(Club club) => world.Sixes.StarsOf(club).Total;

    /// <summary>Whom the manager can play: a weaker club, one of his strength, and a stronger one. They stay until he has played, or wants others.</summary>
    public List<Club> OpponentsOf(Manager manager, bool wants_others)
    {
        var offered = manager.FiveOvers.OpponentIds;
        if (wants_others || offered.Count == 0) world.Managers.Change(manager).FiveOvers.OpponentIds = offered = Offer(world.Clubs[manager.ClubId]);
        return offered.ConvertAll(id => world.Clubs[id]);
    }

    List<int> Offer(Club club)
    {
        float own = StrengthOf(club);
        var others = world.Clubs.Where(other => other != club).Select(other => (other.id, Strength: StrengthOf(other))).ToList();
        var offered = new List<(int id, float Strength)>();
        foreach (int wanted in offers)
        {
            var choice = world.Dice.Pick([.. others.OrderBy(other => Math.Abs(other.Strength - own - wanted)).Take(ChoicesOfAnOffer)]);
            offered.Add(choice);
            others.Remove(choice);
        }
        return [.. offered.OrderBy(other => other.Strength).Select(other => other.id)];
    }

    /// <summary>The clubs of a group, the first one first. The given one stands before its equals.</summary>
    public List<Club> GroupOf(Club club)
    {
        int group = LadderTier.Of(club.Rating).Group;
        return
        [
            .. world.Clubs.Where(other => LadderTier.Of(other.Rating).Group == group)
                .OrderByDescending(other => other.Rating).ThenByDescending(other => other == club),
        ];
    }

    /// <summary>Places that the manager's last match has brought him up in his group.</summary>
    public int Climbed(FiveOverMatch match)
    {
        var club = world.Clubs[match.HomeId];
        var group = GroupOf(club);
        return group.Count(other => other != club && RatingBefore(other) > match.RatingBefore) - group.IndexOf(club);

        int RatingBefore(Club other) => other.id == match.AwayId && !world.IsManaged(other.id) ? other.Rating + match.RatingChange : other.Rating;
    }

    public int RankOf(Club club) => 1 + world.Clubs.Count(other => other.Rating > club.Rating);

    /// <summary>By how much a manager's rating changes. Every win lifts it.</summary>
    /// <param name="score">1 for a win, .5 for a tie, 0 for a loss.</param>
    public static int ChangeOfManager(int rating, int opponents, double score) =>
        Math.Max(score == 1 ? LeastForAWin : -rating, Change(rating, opponents, score));

    /// <summary>The less a result was to be expected, the more it counts.</summary>
    static int Change(int rating, int opponents, double score) => (int)Math.Round(Volatility * (score - Chance(rating - opponents)));

    /// <summary>What one club gains the other loses. But managers aren't moved by matches that others have started.</summary>
    public void Move(Club club, Club opponent, int change)
    {
        world.Clubs.Change(club).Rating += change;
        if (!world.IsManaged(opponent.id)) world.Clubs.Change(opponent).Rating = Math.Max(0, opponent.Rating - change);
    }

    /// <summary>In a new world clubs stand where their strength would bring them.</summary>
    public void RateAll()
    {
        foreach (var club in world.Clubs) world.Clubs.Change(club).Rating = (int)(PointsOfAStar * StrengthOf(club));
    }

    /// <summary>The computer's clubs play too: each day every one of them meets another. Nobody gains what the other doesn't have.</summary>
    public void PassDay()
    {
        var clubs = world.Clubs.Where(club => !world.IsManaged(club.id)).OrderBy(club => club.Rating + world.Dice.Between(0, NearPoints)).ToList();
        for (int i = 1; i < clubs.Count; i += 2)
        {
            var (club, opponent) = (clubs[i - 1], clubs[i]);
            int score = world.Dice.Chance(Difficulty(club, opponent)) ? 0 : 1;
            Move(club, opponent, Math.Clamp(Change(club.Rating, opponent.Rating, score), -club.Rating, opponent.Rating));
        }
    }
}
