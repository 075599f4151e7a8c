namespace Vantrel.Server;

/// <summary>The ranking of all clubs in five-over matches.</summary>
sealed class Ladder(World world)
{
    /// <summary>Wins of a day that are rewarded, and what a season brings at most.</summary>
    public const int RewardedWins = DailyTasks.Wins, MoneyOfASeason = 2_000_000, ReputationOfASeason = 3000;

    /// <summary>A new manager's first wins bring extra money.</summary>
    public const int QuestWins = 3, QuestMoney = 20_000, QuestEndMoney = 300_000;

    public const int StartRating = 300;
    const int Volatility = 48, LeastChange = 4;

    /// <summary>How much stronger or weaker than the manager's own six an opponent may be to count as its equal.</summary>
    const float Equal = .1f;
    const int ChoicesOfAnOffer = 5;

    /// <summary>What the manager may still win today.</summary>
    public int RewardedWinsLeft(Manager manager) => Math.Max(0, RewardedWins - world.DailyTasks.Today(manager).FiveOverWins);

    public (int Money, int Reputation) WonThisSeason(Manager manager) => manager.FiveOvers.Season == world.Calendar.Season
        ? (manager.FiveOvers.MoneyOfSeason, manager.FiveOvers.ReputationOfSeason) : default;

    /// <summary>What the next win would bring.</summary>
    public (int Money, int Reputation) NextReward(Manager manager)
    {
        if (RewardedWinsLeft(manager) == 0) return default;
        var tier = LadderTier.Of(world.Clubs[manager.ClubId].Rating);
        var (money, reputation) = WonThisSeason(manager);
        int quest = IsOnQuest(manager) ? QuestMoney + (manager.FiveOvers.Wins == QuestWins - 1 ? QuestEndMoney : 0) : 0;
        return (quest + Math.Clamp(MoneyOfASeason - money, 0, tier.Money), Math.Clamp(ReputationOfASeason - reputation, 0, tier.Reputation));
    }

    public static bool IsOnQuest(Manager manager) => manager.FiveOvers.Wins < QuestWins;

    public void CountWin(Manager manager, int money, int reputation)
    {
        var (money_before, reputation_before) = WonThisSeason(manager);
        var record = world.Managers.Change(manager).FiveOvers;
        record.Wins++;
        (record.Season, record.MoneyOfSeason, record.ReputationOfSeason) =
            (world.Calendar.Season, money_before + money, reputation_before + reputation);
    }

    /// <summary>In a new world the stronger sides stand higher, and those that are like a new manager's stand where he begins.</summary>
    public void RateAll()
    {
        const float strength_of_a_start = 4.4f, a_star = 110;
        foreach (var club in world.Clubs.ToList())
            world.Clubs.Change(club).Rating = Math.Max(0, StartRating + (int)(a_star * (StrengthOf(club) - strength_of_a_start)));
    }

    public int RankOf(Club club) => 1 + world.Clubs.Count(other => other.Rating > club.Rating);

    /// <summary>How the ratings of both change; what one wins, the other loses.</summary>
    /// <param name="score">1 for a win, .5 for a tie, 0 for a loss.</param>
    public static int Change(int rating, int opponents, double score)
    {
        double expected = 1 / (1 + Math.Pow(10, (opponents - rating) / 400.0));
        int change = (int)Math.Round(Volatility * (score - expected));
        return score == 1 ? Math.Max(LeastChange, change) : Math.Max(-rating, change);
    }

    /// <summary>A weaker opponent, an equal one, and a stronger one, as far as there are such clubs.</summary>
    public List<Club> Offer(Club club)
    {
        float own = StrengthOf(club);
        var others = world.Clubs.Where(other => other != club)
            .Select(other => (Club: other, Advantage: StrengthOf(other) / own - 1)).OrderBy(other => Math.Abs(other.Advantage)).ToList();
        var offered = new List<Club>();
        foreach (Func<float, bool> fits in new Func<float, bool>[] { advantage => advantage < -Equal, advantage => advantage <= Equal, advantage => advantage > Equal })
        {
            var free = others.Where(other => !offered.Contains(other.Club)).ToList();
            var choices = free.Where(other => fits(other.Advantage)).Take(ChoicesOfAnOffer).ToList();
            offered.Add(world.Dice.Pick(choices.Count > 0 ? choices : free[..ChoicesOfAnOffer]).Club);
        }
        return [.. offered.OrderBy(StrengthOf)];
    }

    /// <summary>From 0, an easy win, over .5, an even match, to 1.</summary>
    public float Difficulty(Club club, Club opponent) => Math.Clamp(.5f + 1.2f * (StrengthOf(opponent) / StrengthOf(club) - 1), 0, 1);

    float StrengthOf(Club club)
    {
        var (batting, bowling) = Sixes.Stars(world.Sixes.Of(club));
        return batting + bowling;
    }
}
