using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// The academy, where experienced players learn traits. Each trait level takes weeks of world time, during which the
/// player misses all matches. Managers can also pay Glintcoins and money so that he learns it at once. A club can only
/// have one player there at a time.
/// </summary>
sealed class Academy(World world) : IScheduled
{
    const int Week = 7 * WorldClock.Day;
    const int GlintcoinsPerWeek = 6;
    const int MoneyPerLevel = 50_000;
    const int PriceOfForgetting = 2;

    /// <summary>
    /// The skill and experience levels needed for a player's first trait level, and the extra experience levels needed
    /// for each further one.
    /// </summary>
    public const int MinSkill = 4;
    public const int MinExperience = 2;
    public const int ExperiencePerLevel = 3;

    /// <summary>The total number of trait levels that the players of a computer club learn in a season.</summary>
    const int CoursesPerSeason = 2;

    const string Busy = "He is learning something else";

    /// <summary>
    /// A batting trait suits a player whose batting is at least this fraction of his bowling. A bowling trait suits one
    /// whose bowling is at least this fraction of his batting.
    /// </summary>
    const float MinSuitedRatio = .75f;

    /// <summary>The longest time that learning a trait level can take, in world time.</summary>
    public static long MaxCourseTime => Trait.All.Max(trait => WeeksOf(trait, Trait.Levels)) * (long)Week;

    public long Due => world.Students[true].Select(student => student.StudiesUntil).DefaultIfEmpty(long.MaxValue).Min();

    public void Run()
    {
        foreach (var student in world.Students[true].Where(student => student.StudiesUntil <= world.Now))
        {
            var trait = Trait.Find(student.StudiedTrait)!;
            Learn(student, trait);
            if (student.ClubId == 0)
                continue;
            string news = $"{student.Name} is back from the academy: {trait.Title}, level {LevelOf(student, trait)}!";
            world.Notices.Add(world.ManagerOf(student.ClubId), news, PageNames.Player, student.Id);
        }
    }

    public Cricketer? StudentOf(Club club) => world.PlayersOf(club).FirstOrDefault(player => player.StudiesUntil > 0);

    /// <summary>
    /// The name of the club's player at the academy if he isn't among the given players, otherwise empty.
    /// </summary>
    public string MissingStudentName(List<Cricketer> players, Club club) =>
        StudentOf(club) is { } student && !players.Contains(student) ? student.Name : "";

    static int LevelOf(Cricketer player, Trait trait) =>
        player.Traits.Find(learnt => learnt.Type == trait.Type)?.Level ?? 0;

    public static int FreeLevels(Cricketer player) =>
        Math.Min(SkillPoints.LevelOf(player.Experience) + 1, SkillScale.Max) / ExperiencePerLevel
        - player.Traits.Sum(trait => trait.Level);

    /// <summary>
    /// Whether a player already has all the trait levels that he could learn with the highest experience.
    /// </summary>
    public static bool KnowsAll(Cricketer player) =>
        player.Traits.Sum(trait => trait.Level) >= SkillScale.Max / ExperiencePerLevel;

    public static int BestSkill(Cricketer player) =>
        SkillPoints.LevelOf(new[] { player.BattingSeam, player.BattingSpin, player.BowlingMain }.Max());

    /// <summary>
    /// The player who should go to the academy next. Null if nobody can go, or if somebody is already there. Also null
    /// if the manager has already followed a reminder to a player who could still go: there are no more reminders until
    /// he has learnt something.
    /// </summary>
    public Cricketer? NextStudentFor(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        // managers don't spend anything on players whom they are selling
        var ready = world
            .PlayersOf(club)
            .Where(player => CanAttend(player) && world.Market.Of(player) == null)
            .ToList();
        return StudentOf(club) != null || ready.Exists(player => player.Id == manager.Academy.RemindedPlayerId)
            ? null
            : ready.MaxBy(Ratings.SkillIndex);
    }

    public DashboardTask? TaskOf(Manager manager) =>
        !Reputations.HasUnlocked(manager, Feature.EliteAcademy) || NextStudentFor(manager) is not { } player
            ? null
            : new()
            {
                Type = "ELITE_ACADEMY",
                Title = $"{player.Name} can learn a trait",
                IconPath = "LeftMenu/LeftMenuIcons/elite_academy_icon",
                PageName = PageNames.Player,
                FeatureLabel = "EliteAcademy",
                PageArguments = PageArguments.Of(
                    ("id", player.Id),
                    ("open_academy_page", true),
                    ("from_my_task", true)
                ),
            };

    public static bool IsReady(Cricketer player) => FreeLevels(player) > 0 && BestSkill(player) >= MinSkill;

    /// <summary>Whether a player is ready for the academy, not there yet, and not on loan.</summary>
    public static bool CanAttend(Cricketer player) => player is { StudiesUntil: 0, Loan: null } && IsReady(player);

    /// <summary>The reason why a player can't learn the next level of a trait, or empty if he can.</summary>
    static string WhyNotLearn(Cricketer player, Trait trait)
    {
        int level = LevelOf(player, trait);
        var tree = player
            .Traits.Select(learnt => (Trait: Trait.Find(learnt.Type)!, learnt.Level))
            .Where(learnt => learnt.Trait.IsForBatting == trait.IsForBatting)
            .ToList();
        return level == Trait.Levels ? "He has mastered it"
            : level == 0 && tree.Exists(learnt => learnt.Trait.Tier == trait.Tier) ? "He chose another path"
            : trait.Tier == 2 && !tree.Exists(learnt => learnt.Trait.Tier == 1 && learnt.Level >= 2)
                ? "Opens at level 2 of the first tier"
            : BestSkill(player) < MinSkill ? "He must improve first"
            : KnowsAll(player) ? "He has learnt all he can"
            : FreeLevels(player) < 1 ? "He needs more experience"
            : "";
    }

    static int WeeksOf(Trait trait, int level) => (level + trait.Tier) / 2;

    /// <summary>The fewest weeks in which a player can learn another trait level, or 0 if he can't learn any.</summary>
    public static int MinWeeksFor(Cricketer player) =>
        Trait
            .All.Where(trait => WhyNotLearn(player, trait) == "")
            .Select(trait => WeeksOf(trait, LevelOf(player, trait) + 1))
            .DefaultIfEmpty()
            .Min();

    public PlayerTraitTree TreeOf(Cricketer player, bool isForBatting, Manager manager)
    {
        var cards = Trait
            .All.Where(trait => trait.IsForBatting == isForBatting)
            .Select(trait => CreateCard(player, trait, manager))
            .ToList();
        float batting = Ratings.Batting(player);
        float bowling = Ratings.Bowling(player);
        bool suits = (isForBatting ? batting / bowling : bowling / batting) is not < MinSuitedRatio;
        return new()
        {
            Tier1 = cards.FindAll(card => card.Tier == 1),
            Tier2 = cards.FindAll(card => card.Tier == 2),
            HasSkillMismatch = !suits,
            SkillMismatchMessage =
                suits ? ""
                : isForBatting ? "He's a bowler: a batting trait will rarely help him."
                : "He's a batsman: a bowling trait will rarely help him.",
        };
    }

    PlayerTrait CreateCard(Cricketer player, Trait trait, Manager manager)
    {
        int held = LevelOf(player, trait);
        int next = Math.Min(held + 1, Trait.Levels);
        bool studies = player.StudiedTrait == trait.Type;
        string why = WhyNotLearn(player, trait);
        var card = trait.CreateCard(next);
        card.IsLevelLearnt = held == Trait.Levels;
        card.CurrentEffects = card.IsLevelLearnt || held == 0 ? [] : trait.EffectAt(held);
        card.IsLocked = why != "" && held == 0;
        card.WhyNotLearn = why == "" && !studies && player.StudiesUntil > 0 ? Busy : why;
        card.IsBeingLearnt = studies;
        card.CanBeLearnt = why == "" && player.StudiesUntil == 0;
        card.WeeksToLearn = WeeksOf(trait, next);
        card.TimeLeft = studies ? world.Clock.SecondsTo(player.StudiesUntil) : 0;
        card.Progress = studies ? 1 - (player.StudiesUntil - world.Now) / (float)(card.WeeksToLearn * Week) : 0;
        (card.GlintcoinsToFinish, card.MoneyToFinish) = studies
            ? PriceFor(player.StudiesUntil - world.Now, next)
            : (0, 0);
        (card.GlintcoinsForInstantTrait, card.MoneyForInstantTrait) = PriceFor(card.WeeksToLearn * (long)Week, next);
        card.CanUseFreeWeeksToFinish = studies && HasFreeWeeksFor(manager, player);
        card.CanUseFreeWeeksForInstantTrait = HasFreeWeeksFor(manager, card.WeeksToLearn * (long)Week);
        card.CanAffordToFinish =
            manager.Glintcoins >= card.GlintcoinsToFinish
            && world.Bank.CanPay(world.Clubs[manager.ClubId], card.MoneyToFinish);
        card.RemovalId = trait.Id;
        card.GlintcoinsToRemove = PriceOfForgetting;
        card.CanRemove = held > 0 && player.StudiesUntil == 0;
        card.WhyNotRemove = held == 0 ? "He hasn't learnt it." : "Not while he is at the academy.";
        return card;
    }

    /// <summary>The price of learning a trait level at once instead of waiting for the given time.</summary>
    static (int Glintcoins, int Money) PriceFor(long time, int level) =>
        (Math.Max(1, (int)Math.Ceiling(GlintcoinsPerWeek * (double)time / Week)), MoneyPerLevel * level);

    static int WeeksIn(long time) => (int)Math.Ceiling((double)time / Week);

    /// <summary>Whether the manager has enough free weeks to skip a wait of the given length.</summary>
    static bool HasFreeWeeksFor(Manager manager, long time) => manager.Academy.FreeWeeks >= WeeksIn(time);

    /// <summary>Whether the manager has enough free weeks to bring a student back at once.</summary>
    public bool HasFreeWeeksFor(Manager manager, Cricketer student) =>
        HasFreeWeeksFor(manager, student.StudiesUntil - world.Now);

    /// <summary>
    /// Whether the club would have enough players without the given one. A player who is for sale no longer counts
    /// anyway.
    /// </summary>
    public bool CanSpare(Cricketer player) =>
        world.Market.Of(player) != null || world.SquadSizes.CanSparePlayer(world.Clubs[player.ClubId]);

    public void Send(Club club, Cricketer player, Trait trait)
    {
        world.Loans.EnsureNotOnLoan(player);
        // the game repeats the request if the response was lost
        if (player.StudiedTrait == trait.Type)
            return;
        Refusal.ThrowIf(WhyNotLearn(player, trait));
        if (StudentOf(club) is { } student)
            throw new Refusal($"{student.Name} is at the academy. Wait until he's back!");
        if (!CanSpare(player))
            throw new Refusal("You have nobody to take his place. Sign another player first!");
        world.Cricketers.Edit(player).StudiedTrait = trait.Type;
        player.StudiesUntil = world.Now + WeeksOf(trait, LevelOf(player, trait) + 1) * (long)Week;
        world.Squads.NotifySquadChanged(club);
    }

    /// <summary>
    /// Teaches a player the next level of a trait at once, whether he is at the academy for it or not.
    /// </summary>
    /// <param name="wanted">The level that the player is to reach, or 0 for the next one. If he has already reached it,
    /// the request is a repeat, and nothing is charged.</param>
    public void LearnNow(Manager manager, Cricketer player, Trait trait, int wanted)
    {
        world.Loans.EnsureNotOnLoan(player);
        if (wanted > 0 && LevelOf(player, trait) >= wanted)
            return;
        bool studies = player.StudiedTrait == trait.Type;
        if (!studies && player.StudiesUntil > 0)
            throw new Refusal(Busy);
        Refusal.ThrowIf(WhyNotLearn(player, trait));
        int level = LevelOf(player, trait) + 1;
        long time = studies ? player.StudiesUntil - world.Now : WeeksOf(trait, level) * (long)Week;
        if (HasFreeWeeksFor(manager, time))
            world.Managers.Edit(manager).Academy.FreeWeeks -= WeeksIn(time);
        else
            Pay(manager, player, trait, PriceFor(time, level));
        Learn(player, trait);
    }

    void Pay(Manager manager, Cricketer player, Trait trait, (int Glintcoins, int Money) price)
    {
        world.Bank.ChargeGlintcoins(manager, price.Glintcoins, $"{trait.Title} for {player.Name}");
        world.Bank.Charge(
            world.Clubs[manager.ClubId],
            price.Money,
            MoneyKind.EliteAcademy,
            $"{player.Name} learnt a trait"
        );
    }

    void Learn(Cricketer player, Trait trait)
    {
        world.Cricketers.Edit(player).StudiedTrait = "";
        player.StudiesUntil = 0;
        if (player.Traits.Find(learnt => learnt.Type == trait.Type) is { } learnt)
            learnt.Level++;
        else
            player.Traits.Add(new() { Type = trait.Type, Level = 1 });
        if (world.Clubs.Find(player.ClubId) is not { } club)
            return;
        world.Squads.NotifySquadChanged(club);
        if (world.Managers[club.ManagerId] is var manager && manager.Academy.RemindedPlayerId == player.Id)
            world.Managers.Edit(manager).Academy.RemindedPlayerId = 0;
    }

    /// <summary>
    /// Removes a trait. Removing a first-tier trait also removes the second-tier traits that build on it.
    /// </summary>
    public void RemoveTrait(Manager manager, Cricketer player, Trait trait)
    {
        world.Loans.EnsureNotOnLoan(player);
        if (LevelOf(player, trait) == 0)
            throw new Refusal("He hasn't learnt it.");
        if (player.StudiesUntil > 0)
            throw new Refusal("Not while he is at the academy.");
        world.Bank.ChargeGlintcoins(manager, PriceOfForgetting, $"{player.Name} forgot a trait");
        world
            .Cricketers.Edit(player)
            .Traits.RemoveAll(learnt =>
                learnt.Type == trait.Type
                || trait.Tier == 1
                    && Trait.Find(learnt.Type) is { Tier: 2 } above
                    && above.IsForBatting == trait.IsForBatting
            );
    }

    /// <summary>
    /// Teaches traits to the players of computer clubs between seasons, so that they keep up with those of human
    /// managers.
    /// </summary>
    public void PassSeason()
    {
        foreach (
            var club in world
                .Clubs.Where(club => club.PlayerIds.Count >= LineupRules.Eleven && !world.IsHumanClub(club.Id))
                .ToList()
        )
            for (int course = 0; course < CoursesPerSeason; course++)
                TeachBest(club);
    }

    /// <summary>
    /// Picks the best player who can attend, and teaches him a trait that suits his place in the team.
    /// </summary>
    void TeachBest(Club club)
    {
        if (world.PlayersOf(club).Where(CanAttend).MaxBy(Ratings.SkillIndex) is not { } player)
            return;
        var order = AutoLineup.Choose(world.AvailableOf(club), temper: club.Id);
        int place = order.BattingPositions.Find(place => place.PlayerId == player.Id)?.Position ?? 0;
        var overs = order.PlannedOvers.FindAll(over => over.PlayerId == player.Id);
        var open = Trait
            .All.Where(trait =>
                trait.IsForBatting == player.BattingSeam > player.BowlingMain && WhyNotLearn(player, trait) == ""
            )
            .ToList();
        if (open.Count > 0)
            Learn(player, world.Dice.Pick(open.FindAll(Suits) is { Count: > 0 } fitting ? fitting : open));

        bool Suits(Trait trait) =>
            trait.Type switch
            {
                "dasher" => place <= 3,
                "finisher" => place > 3,
                _ => trait.Tier == 2
                    || TraitTiming.SuitsPosition(trait.Type, place)
                    || overs.Exists(over => TraitTiming.SuitsOver(trait.Type, over.OverNumber)),
            };
    }
}

/// <summary>The academy data that is stored for each manager.</summary>
sealed class AcademyBook : IManagerData
{
    /// <summary>The weeks of learning that the manager can still skip for free.</summary>
    public int FreeWeeks = 2;

    /// <summary>
    /// The number of free weeks that a manager gets on reaching each of the highest levels, which don't unlock any
    /// feature.
    /// </summary>
    public const int WeeksPerLevel = 4;

    /// <summary>
    /// The ID of the player whose traits the manager opened from a reminder, or 0. There is no further reminder until
    /// this player has learnt something.
    /// </summary>
    [JsonPropertyName("LookedAt")]
    public int RemindedPlayerId;

    public IManagerData Import(ImportContext context) =>
        new AcademyBook { FreeWeeks = Math.Clamp(FreeWeeks, 0, new AcademyBook().FreeWeeks) };
}

sealed partial class Manager
{
    public AcademyBook Academy = new();
}

sealed partial class World
{
    /// <summary>Players at the academy (key true), and all others (key false).</summary>
    public Index<bool, Cricketer> Students => field ??= Cricketers.IndexBy(player => player.StudiesUntil > 0);
    public Academy Academy => field ??= Component<Academy>();
}
