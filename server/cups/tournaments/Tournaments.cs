using System.Numerics;

namespace Vantrel.Server;

/// <summary>
/// Short cups for eight clubs from neighbouring divisions, with one round per in-game day. New ones are drawn every
/// day, and several at the same time if enough human managers enter.
/// </summary>
sealed class Tournaments(World world) : CupKind(world)
{
    public const string Kind = "TOURNAMENT_CUP";

    public const int ClubCount = 8;

    /// <summary>The reputation that the winner gets.</summary>
    const int Reputation = 25;

    const int HourOfDraw = 9 * WorldClock.Hour;
    const int TimeFromDrawToFirstRound = 7 * WorldClock.Hour;
    const int DaysPerSpecialCup = 10;
    const int MaxRivals = 2;

    /// <summary>The number of past tournaments whose winners are kept.</summary>
    const int RememberedCups = 12;

    /// <summary>
    /// The participants' places in the draw, human managers first. These places make human managers meet as late as
    /// possible.
    /// </summary>
    static readonly int[] seeding = [0, 4, 2, 6, 1, 5, 3, 7];

    static int Tiers => TournamentTier.All.Length;

    public override string Name => Kind;
    public override string Initials => "T";
    public override string Title => "tournament";
    public override string Page => PageNames.Tournament;

    /// <summary>One level for each combination of a prize and a tier.</summary>
    public override IEnumerable<int> Levels => Enumerable.Range(0, Enum.GetValues<TournamentPrize>().Length * Tiers);

    public static TournamentPrize PrizeOf(Cup cup) => PrizeAt(cup.Level);

    static TournamentPrize PrizeAt(int level) => (TournamentPrize)(level / Tiers);

    public static bool IsSpecial(Cup cup) => PrizeOf(cup) != TournamentPrize.Money;

    public static int TierIndexOf(Cup cup) => cup.Level % Tiers;

    public static TournamentTier TierOf(Cup cup) => TournamentTier.All[TierIndexOf(cup)];

    public static int LevelOf(TournamentPrize prize, int tier) => (int)prize * Tiers + tier;

    public override string TitleOf(Cup cup) =>
        PrizeOf(cup) switch
        {
            TournamentPrize.CoachCards => "Coach Cup",
            TournamentPrize.JerseyPoints => "Jersey Cup",
            _ => TierOf(cup).Name,
        };

    /// <summary>The code that is stored for the winner's trophy. It doesn't always resemble the cup's title.</summary>
    public override string TrophyOf(Cup cup, int place)
    {
        if (place != 1)
            return "";
        return PrizeOf(cup) switch
        {
            TournamentPrize.CoachCards => "coach_cup",
            TournamentPrize.JerseyPoints => "shirt_cup",
            _ => TierOf(cup).Name.ToLowerInvariant().Replace(' ', '_'),
        };
    }

    public override int FeeOf(Cup cup) => IsSpecial(cup) ? 2 : TierOf(cup).Fee;

    public override bool WaitsForLeagues => true;
    public override int MaxManagers => ClubCount;
    public override int MinLevel => Reputations.LevelOf(Feature.Tournaments);

    public override int RoundsOf(Cup cup) => BitOperations.Log2(ClubCount);

    /// <summary>The world time of the next daily draw.</summary>
    long NextDailyDraw
    {
        get
        {
            long drawsSoFar = (World.Now + WorldClock.Day - HourOfDraw) / WorldClock.Day;
            return drawsSoFar * WorldClock.Day + HourOfDraw;
        }
    }

    public override long GetNextDraw(int level)
    {
        var prize = PrizeAt(level);
        long draw = NextDailyDraw;
        if (prize == TournamentPrize.Money)
            return draw;
        while (SpecialPrizeAt(draw) != prize)
            draw += WorldClock.Day;
        return draw;
    }

    /// <summary>
    /// The prize of the special cup that accepts entries. There are two special cups, but only the one that is drawn
    /// next is open, so that nobody has to wait half a season for the draw.
    /// </summary>
    public TournamentPrize CurrentSpecialPrize => SpecialPrizeAt(NextDailyDraw);

    TournamentPrize SpecialPrizeAt(long moment)
    {
        long dayOfSeason = (moment - World.Seasons.FirstMidnight) / WorldClock.Day;
        bool isCoachCup = dayOfSeason / DaysPerSpecialCup % 2 == 0;
        return isCoachCup ? TournamentPrize.CoachCards : TournamentPrize.JerseyPoints;
    }

    /// <summary>
    /// The world time of the current special cup's last draw. After that, the other special cup opens for entries.
    /// </summary>
    public long EndOfSpecial
    {
        get
        {
            bool isCoachCup = CurrentSpecialPrize == TournamentPrize.CoachCards;
            var nextPrize = isCoachCup ? TournamentPrize.JerseyPoints : TournamentPrize.CoachCards;
            return GetNextDraw(LevelOf(nextPrize, tier: 0)) - WorldClock.Day;
        }
    }

    public override long StartOf(Cup cup, int round) =>
        cup.DrawnAt + TimeFromDrawToFirstRound + round * (long)WorldClock.Day;

    /// <summary>The tournaments that a club has entered and hasn't been knocked out of.</summary>
    public List<Cup> TournamentsOf(Club club) =>
        [
            .. World
                .EntriesOf[club.Id]
                .Where(entry => entry.IsStillIn)
                .Select(entry => World.Cups[entry.CupId])
                .Where(cup => cup.Kind == Kind && !cup.IsOver),
        ];

    /// <summary>
    /// The latest tournament that a club has been knocked out of and that is still in progress, or null if there is
    /// none.
    /// </summary>
    public Cup? LostTournamentOf(Club club) =>
        World
            .EntriesOf[club.Id]
            .Where(entry => !entry.IsStillIn)
            .Select(entry => World.Cups[entry.CupId])
            .LastOrDefault(cup => cup.Kind == Kind && !cup.IsOver);

    /// <summary>
    /// Whether a club's division may enter a tournament. Special cups are for one tier only. All others also admit
    /// clubs from lower divisions.
    /// </summary>
    public bool IsFor(Cup cup, Club club)
    {
        int division = World.Leagues.Find(club.LeagueId)?.Division ?? 0;
        return IsSpecial(cup)
            ? TournamentTier.IndexOf(division) == TierIndexOf(cup)
            : division >= TierOf(cup).HighestDivision;
    }

    public override string WhyNotEnter(Club club, Cup cup)
    {
        string whyNot = base.WhyNotEnter(club, cup);
        if (whyNot != "")
            return whyNot;
        if (!IsFor(cup, club))
            return $"This cup is for {TierOf(cup).ClubsText}.";
        if (World.CupRounds.EntryOf(cup, club) != null)
            return "We're already in it.";
        if (TournamentsOf(club).Find(other => KeepsFrom(cup, other, club)) is { } current)
            return $"One tournament at a time: we're in the {TitleOf(current)}.";
        if (IsSpecial(cup) && PrizeOf(cup) != CurrentSpecialPrize)
            return $"The {TitleOf(cup)} opens in {Quantity.OfWait(World.Clock.SecondsTo(EndOfSpecial))}.";
        if (!IsSpecial(cup) && MoneyLeftToWin(club) == 0)
            return $"We've won {Format.Money(MoneyLimitOf(club))}, the limit for a season. Special cups have other prizes.";
        return "";
    }

    /// <summary>
    /// Whether a club can't enter <paramref name="cup"/> because it is already in <paramref name="other"/>. Human
    /// managers can switch until the other tournament is drawn. After that, they can only enter a second one that human
    /// managers have already entered, so that friends can play together.
    /// </summary>
    bool KeepsFrom(Cup cup, Cup other, Club club)
    {
        if (!World.IsHumanClub(club.Id))
            return true;
        bool canSwitch = other.IsOpen;
        bool canPlayWithOthers = World.CupRounds.CountManagersIn(cup) > 0;
        return !canSwitch && !canPlayWithOthers;
    }

    /// <summary>The most money that a club can win in tournaments in a season.</summary>
    public long MoneyLimitOf(Club club) => 500_000L * World.Pyramid.PrizeFactorOf(club);

    public long MoneyWonBy(Club club) =>
        World
            .Bank.PaymentsOf(club, PaymentCurrency.Money)
            .Where(payment => payment.Category == MoneyKind.Tournaments && payment.At >= World.Calendar.SeasonStart)
            .Sum(payment => payment.Amount);

    public long MoneyLeftToWin(Club club) => Math.Max(0, MoneyLimitOf(club) - MoneyWonBy(club));

    public override void OnOpened(Cup cup) => World.TournamentInvitations.OnCupOpened(cup);

    /// <summary>
    /// A tournament without human managers isn't played. Free places go to computer managers who have entered by
    /// invitation, then to other computer clubs.
    /// </summary>
    public override List<CupEntry> Draw(Cup cup, List<CupEntry> entered)
    {
        World.TournamentInvitations.OnCupDrawn(cup);
        var humans = entered.FindAll(entry => World.IsHumanClub(entry.ClubId));
        var invited = entered.Except(humans).ToList();
        if (humans.Count == 0)
        {
            RemoveEntries(invited);
            World.Cups.Edit(cup).Invitations.Clear();
            return [];
        }
        int freePlaces = ClubCount - humans.Count;
        RemoveEntries(invited.Skip(freePlaces));
        var computers = invited.Take(freePlaces).ToList();
        var newOpponents = RankOpponents(cup, humans, invited).Take(freePlaces - computers.Count).ToList();
        int missing = freePlaces - computers.Count - newOpponents.Count;
        // human managers may run nearly all clubs in the leagues
        if (missing > 0)
            newOpponents.AddRange(
                World.ComputerClubs.FindOrCreate(
                    missing,
                    Pyramid.GetStars(TierOf(cup).HighestDivision),
                    without: [.. invited.Select(entry => entry.ClubId)]
                )
            );
        foreach (var club in newOpponents)
            computers.Add(World.CupRounds.Enter(cup, club));
        return Seed(humans.Concat(computers.OrderBy(_ => World.Dice.NextSingle())));
    }

    void RemoveEntries(IEnumerable<CupEntry> entries)
    {
        foreach (var entry in entries)
            World.CupEntries.Remove(entry);
    }

    /// <summary>Returns the participants in the order of the draw.</summary>
    /// <param name="humansFirst">All participants, human managers first.</param>
    static List<CupEntry> Seed(IEnumerable<CupEntry> humansFirst)
    {
        var seeded = humansFirst.Zip(seeding, (entry, place) => (Entry: entry, Place: place));
        return [.. seeded.OrderBy(participant => participant.Place).Select(participant => participant.Entry)];
    }

    /// <summary>
    /// The computer clubs that can take free places, in the order in which they are chosen: first a few rivals from the
    /// managers' leagues, then clubs from other leagues, and all further rivals only if there aren't enough others.
    /// </summary>
    IEnumerable<Club> RankOpponents(Cup cup, List<CupEntry> humans, List<CupEntry> invited)
    {
        var leagueIds = humans.Select(entry => World.Clubs[entry.ClubId].LeagueId).ToHashSet();
        var candidates = RankBySuitability(cup, humans, invited);
        var rivals = candidates.FindAll(IsRival);
        var strangers = candidates.Where(club => !IsRival(club));
        return rivals.Take(MaxRivals).Concat(strangers).Concat(rivals.Skip(MaxRivals));

        bool IsRival(Club club) =>
            leagueIds.Contains(club.LeagueId) && TierOf(cup).Includes(World.Leagues[club.LeagueId].Division);
    }

    /// <summary>
    /// All computer clubs that haven't been invited, in random order, but with the least suitable ones last: clubs from
    /// the wrong divisions, clubs that play in another tournament, and clubs with the same crest as a manager's club.
    /// </summary>
    List<Club> RankBySuitability(Cup cup, List<CupEntry> humans, List<CupEntry> invited)
    {
        var crests = humans.Select(entry => World.Clubs[entry.ClubId].Logo).ToHashSet();
        var invitedClubIds = invited.Select(entry => entry.ClubId).ToHashSet();
        var tier = TierOf(cup);
        return World
            .Clubs.Where(club => club.LeagueId != 0 && !World.IsHumanClub(club.Id))
            .Where(club => !invitedClubIds.Contains(club.Id) && !World.Leagues[club.LeagueId].IsOfNewcomers)
            .OrderBy(club => tier.DistanceTo(World.Leagues[club.LeagueId].Division))
            .ThenBy(club => TournamentsOf(club).Count > 0)
            .ThenBy(club => crests.Contains(club.Logo))
            .ThenBy(_ => World.Dice.NextSingle())
            .ToList();
    }

    public override void RecordResult(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        base.RecordResult(match, club, own, other);
        if (World.CupRounds.EntryOf(match, club) is not { } entry)
            return;
        World.CupEntries.Edit(entry).Runs += own.TotalRuns;
        entry.Hundreds += own.BattingScoreCard.Count(batsman => batsman.BallsToHundred > 0);
        if (World.IsHumanClub(club.Id))
            RecordAchievements(World.Managers[club.ManagerId], own, other);
    }

    void RecordAchievements(Manager manager, MatchInnings own, MatchInnings other)
    {
        World.Managers.Edit(manager);
        foreach (var (action, times) in Actions.CountIn(own, other))
            World.Achievements.OnAction(manager, action, times);
    }

    public override void Reward(Cup cup, CupEntry entry, int place)
    {
        if (!World.IsHumanClub(entry.ClubId))
            return;
        var club = World.Clubs[entry.ClubId];
        int money = IsSpecial(cup) ? 0 : MoneyPrizeFor(club, cup, place);
        int reputation = place == 1 ? Reputation : 0;
        var specialPrizes = AwardSpecialPrizes(cup, World.Managers[club.ManagerId], place);
        Pay(cup, entry, place, money, reputation, MoneyKind.Tournaments, specialPrizes);
    }

    /// <summary>The prize money for a place, or less if the club would exceed the limit for a season.</summary>
    int MoneyPrizeFor(Club club, Cup cup, int place) =>
        (int)Math.Min(TournamentPrizes.Money(TierOf(cup), place), MoneyLeftToWin(club));

    /// <summary>
    /// Gives a manager the prizes of a special cup, partly chosen at random, and returns them. Null for a cup that pays
    /// money.
    /// </summary>
    KitRewards? AwardSpecialPrizes(Cup cup, Manager manager, int place) =>
        PrizeOf(cup) switch
        {
            TournamentPrize.CoachCards => AwardCoachCards(manager, TierIndexOf(cup), place),
            TournamentPrize.JerseyPoints => AwardJerseyPoints(manager, place),
            _ => null,
        };

    KitRewards AwardCoachCards(Manager manager, int tier, int place)
    {
        var cards = TournamentPrizes.CoachCards(tier, place);
        var prizes = new KitRewards();
        for (int i = 0; i < cards.Count; i++)
            prizes.CoachCards.Add(World.CoachCards.Draw(manager, cards.Level).CreateKitCard());
        return prizes;
    }

    /// <summary>
    /// Gives a manager the points of a Jersey Cup, and returns them. The winner may get more by luck.
    /// </summary>
    KitRewards AwardJerseyPoints(Manager manager, int place)
    {
        var prizes = new KitRewards();
        Award(TournamentPrizes.SureRarity, TournamentPrizes.JerseyPoints(place));
        if (place == 1 && World.Dice.Chance(TournamentPrizes.ChanceOfLuckyPoints))
            Award(TournamentPrizes.LuckyRarity, TournamentPrizes.LuckyPoints);
        return prizes;

        void Award(int rarity, int points)
        {
            World.Managers.Edit(manager).Scouting.GainsOf(rarity).AddJerseyPoints(points);
            prizes.JerseyPoints.Add(
                new()
                {
                    RarityName = ScoutBook.NameOf(rarity),
                    Rarity = rarity,
                    Points = points,
                }
            );
        }
    }

    public List<Cup> FindLatestFinished() =>
        [
            .. World
                .Cups.Where(cup => cup.Kind == Kind && cup.IsOver)
                .OrderByDescending(cup => cup.DrawnAt)
                .Take(RememberedCups),
        ];

    public override bool IsRemembered(Cup cup) => FindLatestFinished().Contains(cup);
}
