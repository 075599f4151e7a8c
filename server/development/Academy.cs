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
    const int GlintcoinsPerWeek = 9;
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

    const string BusyMessage = "He is learning something else";

    /// <summary>
    /// A batting trait suits a player whose batting is at least this fraction of his bowling. A bowling trait suits one
    /// whose bowling is at least this fraction of his batting.
    /// </summary>
    const float MinSuitedRatio = .75f;

    /// <summary>The longest time that learning a trait level can take, in world time.</summary>
    public static long MaxCourseTime => Trait.All.Max(trait => CourseTimeOf(trait, Trait.Levels));

    public long Due => world.Students[true].Select(student => student.StudiesUntil).DefaultIfEmpty(long.MaxValue).Min();

    public void Run() =>
        world.Students[true].Where(student => student.StudiesUntil <= world.Now).ForEachGuarded(Graduate, EndStudies);

    void Graduate(Cricketer student)
    {
        var trait = Trait.Find(student.StudiedTrait)!;
        Learn(student, trait);
        if (student.ClubId == 0)
            return;
        string news = $"{student.Name} is back from the academy: {trait.Title}, level {LevelOf(student, trait)}!";
        world.Notices.Add(world.ManagerOf(student.ClubId), news, PageNames.Player, student.Id);
    }

    void EndStudies(Cricketer student)
    {
        world.Cricketers.Edit(student).StudiedTrait = "";
        student.StudiesUntil = 0;
    }

    public Cricketer? StudentOf(Club club) => world.PlayersOf(club).FirstOrDefault(player => player.StudiesUntil > 0);

    /// <summary>
    /// The name of the club's player at the academy if he isn't among the given players, otherwise empty.
    /// </summary>
    public string MissingStudentName(List<Cricketer> players, Club club) =>
        StudentOf(club) is { } student && !players.Contains(student) ? student.Name : "";

    static int LevelOf(Cricketer player, Trait trait) =>
        player.Traits.Find(learnt => learnt.Type == trait.Type)?.Level ?? 0;

    static int LearntLevelsOf(Cricketer player) => player.Traits.Sum(trait => trait.Level);

    /// <summary>The number of further trait levels for which a player has enough experience.</summary>
    static int CountFreeLevels(Cricketer player)
    {
        int experience = Math.Min(SkillPoints.LevelOf(player.Experience) + 1, SkillScale.Max);
        return experience / ExperiencePerLevel - LearntLevelsOf(player);
    }

    /// <summary>
    /// Whether a player already has all the trait levels that he could learn with the highest experience.
    /// </summary>
    public static bool KnowsAll(Cricketer player) => LearntLevelsOf(player) >= SkillScale.Max / ExperiencePerLevel;

    public static int FindBestSkill(Cricketer player) =>
        SkillPoints.LevelOf(new[] { player.BattingSeam, player.BattingSpin, player.BowlingMain }.Max());

    /// <summary>
    /// The player who should go to the academy next. Null if nobody can go, or if somebody is already there. Also null
    /// if the manager has already followed a reminder to a player who could still go: there are no more reminders until
    /// he has learnt something.
    /// </summary>
    public Cricketer? NextStudentFor(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (StudentOf(club) != null)
            return null;
        // managers don't spend anything on players whom they are selling
        var candidates = world
            .PlayersOf(club)
            .Where(player => CanAttend(player) && world.Market.AuctionOf(player) == null)
            .ToList();
        bool hasFollowedReminder = candidates.Exists(player => player.Id == manager.Academy.RemindedPlayerId);
        return hasFollowedReminder ? null : candidates.MaxBy(Ratings.SkillIndex);
    }

    public DashboardTask? TaskOf(Manager manager)
    {
        if (!Reputations.HasUnlocked(manager, Feature.EliteAcademy) || NextStudentFor(manager) is not { } player)
            return null;
        return new()
        {
            Type = "ELITE_ACADEMY",
            Title = $"{player.Name} can learn a trait",
            IconPath = "LeftMenu/LeftMenuIcons/elite_academy_icon",
            PageName = PageNames.Player,
            FeatureLabel = "EliteAcademy",
            PageArguments = PageArguments.Of(("id", player.Id), ("open_academy_page", true), ("from_my_task", true)),
        };
    }

    public static bool IsReady(Cricketer player) => CountFreeLevels(player) > 0 && FindBestSkill(player) >= MinSkill;

    /// <summary>Whether a player is ready for the academy, not there yet, and not on loan.</summary>
    public static bool CanAttend(Cricketer player) => player is { StudiesUntil: 0, Loan: null } && IsReady(player);

    /// <summary>The reason why a player can't learn the next level of a trait, or empty if he can.</summary>
    static string WhyNotLearn(Cricketer player, Trait trait)
    {
        int level = LevelOf(player, trait);
        if (level == Trait.Levels)
            return "He has mastered it";
        var learntInTree = player
            .Traits.Select(learnt => (Trait: Trait.Find(learnt.Type)!, learnt.Level))
            .Where(learnt => learnt.Trait.IsForBatting == trait.IsForBatting)
            .ToList();
        if (level == 0 && learntInTree.Exists(learnt => learnt.Trait.Tier == trait.Tier))
            return "He chose another path";
        bool isSecondTierOpen = learntInTree.Exists(learnt => learnt.Trait.Tier == 1 && learnt.Level >= 2);
        if (trait.Tier == 2 && !isSecondTierOpen)
            return "Opens at level 2 of the first tier";
        if (FindBestSkill(player) < MinSkill)
            return "He must improve first";
        if (KnowsAll(player))
            return "He has learnt all he can";
        return CountFreeLevels(player) < 1 ? "He needs more experience" : "";
    }

    static int WeeksOf(Trait trait, int level) => (level + trait.Tier) / 2;

    /// <summary>How long it takes to learn a trait level, in world time.</summary>
    static long CourseTimeOf(Trait trait, int level) => WeeksOf(trait, level) * (long)Week;

    /// <summary>The fewest weeks in which a player can learn another trait level, or 0 if he can't learn any.</summary>
    public static int MinWeeksFor(Cricketer player) =>
        Trait
            .All.Where(trait => WhyNotLearn(player, trait) == "")
            .Select(trait => WeeksOf(trait, LevelOf(player, trait) + 1))
            .DefaultIfEmpty()
            .Min();

    /// <summary>The traits for batting or for bowling, with what the player has learnt of each.</summary>
    public PlayerTraitTree TreeOf(Cricketer player, bool isForBatting, Manager manager)
    {
        var cards = Trait
            .All.Where(trait => trait.IsForBatting == isForBatting)
            .Select(trait => CreateCard(player, trait, manager))
            .ToList();
        var tree = new PlayerTraitTree
        {
            Tier1 = cards.FindAll(card => card.Tier == 1),
            Tier2 = cards.FindAll(card => card.Tier == 2),
        };
        if (!IsSuited(player, isForBatting))
        {
            tree.HasSkillMismatch = true;
            tree.SkillMismatchMessage = isForBatting
                ? "He's a bowler: a batting trait will rarely help him."
                : "He's a batsman: a bowling trait will rarely help him.";
        }
        return tree;
    }

    static bool IsSuited(Cricketer player, bool isForBatting)
    {
        float batting = Ratings.Batting(player);
        float bowling = Ratings.Bowling(player);
        float ratio = isForBatting ? batting / bowling : bowling / batting;
        return ratio >= MinSuitedRatio;
    }

    /// <summary>
    /// Describes the next level of a trait: whether the player can learn it, and what it costs to learn it at once.
    /// </summary>
    PlayerTrait CreateCard(Cricketer player, Trait trait, Manager manager)
    {
        int learntLevel = LevelOf(player, trait);
        int nextLevel = Math.Min(learntLevel + 1, Trait.Levels);
        long courseTime = CourseTimeOf(trait, nextLevel);
        string whyNotLearn = WhyNotLearn(player, trait);
        bool isAtAcademy = player.StudiesUntil > 0;
        bool isBeingLearnt = player.StudiedTrait == trait.Type;
        bool isLearningAnother = isAtAcademy && !isBeingLearnt;

        var card = trait.CreateCard(nextLevel);
        card.IsLevelLearnt = learntLevel == Trait.Levels;
        card.CurrentEffects = card.IsLevelLearnt || learntLevel == 0 ? [] : trait.EffectAt(learntLevel);
        card.IsLocked = whyNotLearn != "" && learntLevel == 0;
        card.CanBeLearnt = whyNotLearn == "" && !isAtAcademy;
        card.WhyNotLearn = whyNotLearn == "" && isLearningAnother ? BusyMessage : whyNotLearn;
        card.WeeksToLearn = WeeksOf(trait, nextLevel);
        (card.GlintcoinsForInstantTrait, card.MoneyForInstantTrait) = PriceFor(courseTime, nextLevel);
        card.CanUseFreeWeeksForInstantTrait = HasFreeWeeksFor(manager, courseTime);

        if (isBeingLearnt)
            AddProgress(card, player, courseTime, manager);
        card.CanAffordToFinish =
            manager.Glintcoins >= card.GlintcoinsToFinish
            && world.Bank.CanPay(world.Clubs[manager.ClubId], card.MoneyToFinish);

        card.RemovalId = trait.Id;
        card.GlintcoinsToRemove = PriceOfForgetting;
        card.CanRemove = learntLevel > 0 && !isAtAcademy;
        card.WhyNotRemove = learntLevel == 0 ? "He hasn't learnt it." : "Not while he is at the academy.";
        return card;
    }

    /// <summary>Adds how far the player has come with a trait that he is learning, and the price to finish now.</summary>
    void AddProgress(PlayerTrait card, Cricketer player, long courseTime, Manager manager)
    {
        long timeLeft = player.StudiesUntil - world.Now;
        card.IsBeingLearnt = true;
        card.TimeLeft = world.Clock.SecondsTo(player.StudiesUntil);
        card.Progress = 1 - timeLeft / (float)courseTime;
        (card.GlintcoinsToFinish, card.MoneyToFinish) = PriceFor(timeLeft, card.Level);
        card.CanUseFreeWeeksToFinish = HasFreeWeeksFor(manager, timeLeft);
    }

    /// <summary>The price of learning a trait level at once instead of waiting for the given time.</summary>
    static (int Glintcoins, int Money) PriceFor(long time, int level)
    {
        int glintcoins = (int)Math.Ceiling(GlintcoinsPerWeek * (double)time / Week);
        return (Math.Max(1, glintcoins), MoneyPerLevel * level);
    }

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
        world.Market.AuctionOf(player) != null || world.SquadSizes.CanSparePlayer(world.Clubs[player.ClubId]);

    /// <summary>Sends a player to the academy, where he learns the next level of a trait.</summary>
    public void SendPlayer(Club club, Cricketer player, Trait trait)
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

        world.Cricketers.Edit(player);
        player.StudiedTrait = trait.Type;
        player.StudiesUntil = world.Now + CourseTimeOf(trait, LevelOf(player, trait) + 1);
        world.Squads.NotifySquadChanged(club);
    }

    /// <summary>
    /// Teaches a player the next level of a trait at once, whether he is at the academy for it or not.
    /// </summary>
    /// <param name="wantedLevel">The level that the player is to reach, or 0 for the next one. If he has already reached
    /// it, the request is a repeat, and nothing is charged.</param>
    public void LearnNow(Manager manager, Cricketer player, Trait trait, int wantedLevel)
    {
        world.Loans.EnsureNotOnLoan(player);
        if (wantedLevel > 0 && LevelOf(player, trait) >= wantedLevel)
            return;
        bool isBeingLearnt = player.StudiedTrait == trait.Type;
        if (!isBeingLearnt && player.StudiesUntil > 0)
            throw new Refusal(BusyMessage);
        Refusal.ThrowIf(WhyNotLearn(player, trait));

        int level = LevelOf(player, trait) + 1;
        long skippedTime = isBeingLearnt ? player.StudiesUntil - world.Now : CourseTimeOf(trait, level);
        if (HasFreeWeeksFor(manager, skippedTime))
            world.Managers.Edit(manager).Academy.FreeWeeks -= WeeksIn(skippedTime);
        else
            Pay(manager, player, trait, PriceFor(skippedTime, level));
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

    /// <summary>Raises a trait of a player by a level. If he was at the academy, he comes back.</summary>
    void Learn(Cricketer player, Trait trait)
    {
        EndStudies(world.Cricketers.Edit(player));
        if (player.Traits.Find(learnt => learnt.Type == trait.Type) is { } learnt)
            learnt.Level++;
        else
            player.Traits.Add(new() { Type = trait.Type, Level = 1 });

        if (world.Clubs.Find(player.ClubId) is not { } club)
            return;
        world.Squads.NotifySquadChanged(club);
        AllowReminders(world.Managers[club.ManagerId], player);
    }

    /// <summary>
    /// Lets the manager be reminded of the academy again, now that the player of the last reminder has learnt something.
    /// </summary>
    void AllowReminders(Manager manager, Cricketer player)
    {
        if (manager.Academy.RemindedPlayerId == player.Id)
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
        var removedTraits = Trait.All.Where(other => other == trait || BuildsOn(trait, other));
        var removedTypes = removedTraits.Select(removed => removed.Type).ToList();
        world.Cricketers.Edit(player).Traits.RemoveAll(learnt => removedTypes.Contains(learnt.Type));
    }

    /// <summary>Whether one trait can only be learnt after the other.</summary>
    static bool BuildsOn(Trait first, Trait second) =>
        first.Tier == 1 && second.Tier == 2 && second.IsForBatting == first.IsForBatting;

    /// <summary>
    /// Teaches traits to the players of computer clubs between seasons, so that they keep up with those of human
    /// managers.
    /// </summary>
    public void PassSeason()
    {
        var computerClubs = world.Clubs.Where(club => !world.IsHumanClub(club.Id));
        foreach (var club in computerClubs.Where(club => club.PlayerIds.Count >= LineupRules.Eleven).ToList())
            for (int course = 0; course < CoursesPerSeason; course++)
                TeachBest(club);
    }

    /// <summary>Teaches a trait to the best player of a computer club who can attend.</summary>
    void TeachBest(Club club)
    {
        var student = world.PlayersOf(club).Where(CanAttend).MaxBy(Ratings.SkillIndex);
        if (student != null && PickTraitFor(student, club) is { } trait)
            Learn(student, trait);
    }

    /// <summary>
    /// Picks a trait that suits the player's place in the team or, if none does, any that he can learn. Null if he
    /// can't learn any.
    /// </summary>
    Trait? PickTraitFor(Cricketer player, Club club)
    {
        const int LastOfTopOrder = 3;
        var lineup = AutoLineup.Choose(world.AvailableOf(club), temper: club.Id);
        int position = lineup.BattingPositions.Find(place => place.PlayerId == player.Id)?.Position ?? 0;
        var overs = lineup.PlannedOvers.FindAll(over => over.PlayerId == player.Id);

        bool isBatsman = player.BattingSeam > player.BowlingMain;
        var learnable = Trait
            .All.Where(trait => trait.IsForBatting == isBatsman && WhyNotLearn(player, trait) == "")
            .ToList();
        if (learnable.Count == 0)
            return null;
        var suitable = learnable.FindAll(IsSuitable);
        return world.Dice.Pick(suitable.Count > 0 ? suitable : learnable);

        bool IsSuitable(Trait trait) =>
            trait.Type switch
            {
                "dasher" => position <= LastOfTopOrder,
                "finisher" => position > LastOfTopOrder,
                // a trait of the second tier builds on one that he has already learnt, so it suits him, too
                _ => trait.Tier == 2
                    || TraitTiming.SuitsPosition(trait.Type, position)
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
