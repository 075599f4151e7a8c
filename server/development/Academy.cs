namespace Vantrel.Server;

/// <summary>
/// Players with experience learn traits there. Each level takes weeks of the world, in which a player misses all matches, or
/// Glintcoins and money. A club has one player there at a time.
/// </summary>
sealed class Academy(World world) : IHappening
{
    const int Week = 7 * WorldClock.Day, GlintcoinsOfAWeek = 6, MoneyOfALevel = 50_000, PriceOfForgetting = 2;

    /// <summary>The skill and the experience that it takes, in levels. More of a trait takes so much more experience each time.</summary>
    public const int LeastSkill = 4, LeastExperience = 2, MoreExperience = 3;

    /// <summary>So many levels a club's players can learn there in a season, one after the other.</summary>
    const int CoursesOfASeason = 2;

    const string Busy = "He is learning something else";

    /// <summary>Who has a smaller part of his better skill in the other isn't good at it.</summary>
    const float Even = .75f;

    /// <summary>World time that the last level of a trait can take.</summary>
    public static long LongestCourse => Trait.All.Max(trait => WeeksOf(trait, Trait.Levels)) * (long)Week;

    public long Due => world.Students[true].Select(student => student.StudiesUntil).DefaultIfEmpty(long.MaxValue).Min();

    public void Happen()
    {
        foreach (var student in world.Students[true].Where(student => student.StudiesUntil <= world.Now))
        {
            var trait = Trait.Find(student.Studies)!;
            Learn(student, trait);
            if (student.ClubId == 0) continue;
            string news = $"{student.Name} is back from the academy: {trait.Title}, level {LevelOf(student, trait)}!";
            world.Notices.Tell(world.ManagerOf(student.ClubId), news, PageNames.Player, student.Id);
        }
    }

    public Cricketer? StudentOf(Club club) => world.PlayersOf(club).FirstOrDefault(player => player.StudiesUntil > 0);

    /// <summary>The name of whoever is missing because he is here; empty: nobody.</summary>
    public string MissingAmong(List<Cricketer> players, Club club) => StudentOf(club) is { } student && !players.Contains(student) ? student.Name : "";

    static int LevelOf(Cricketer player, Trait trait) => player.Traits.Find(learnt => learnt.Type == trait.Type)?.Level ?? 0;

    public static int FreeLevels(Cricketer player) =>
        Math.Min(SkillPoints.LevelOf(player.Experience) + 1, SkillScale.Top) / MoreExperience - player.Traits.Sum(trait => trait.Level);

    /// <summary>More experience would teach him nothing.</summary>
    public static bool KnowsAll(Cricketer player) => player.Traits.Sum(trait => trait.Level) >= SkillScale.Top / MoreExperience;

    public static int BestSkill(Cricketer player) => SkillPoints.LevelOf(new[] { player.BattingSeam, player.BattingSpin, player.BowlingMain }.Max());

    /// <summary>Who should go there next; null: nobody can, or the manager has been told of one who hasn't learnt anything since.</summary>
    public Cricketer? NextOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        // nobody spends anything on a player whom he sells
        var ready = world.PlayersOf(club).Where(player => CanGo(player) && world.Market.Of(player) == null).ToList();
        return StudentOf(club) != null || ready.Exists(player => player.Id == manager.Academy.LookedAt) ? null : ready.MaxBy(Ratings.SkillIndex);
    }

    public DashboardUrgentTask? TaskOf(Manager manager) =>
        !Reputations.Opens(manager, Feature.EliteAcademy) || NextOf(manager) is not { } player ? null : new()
        {
            Type = "ELITE_ACADEMY", Title = $"{player.Name} can learn a trait", IconPath = "LeftMenu/LeftMenuIcons/elite_academy_icon",
            PrefabPath = PageNames.Player, RedDotElementLabel = "EliteAcademy",
            BundleData = BundleData.Of(("id", player.Id), ("open_academy_page", true), ("from_my_task", true)),
        };

    public static bool IsReady(Cricketer player) => FreeLevels(player) > 0 && BestSkill(player) >= LeastSkill;

    /// <summary>He is ready, not there yet, and his club's own.</summary>
    public static bool CanGo(Cricketer player) => player is { StudiesUntil: 0, Loan: null } && IsReady(player);

    /// <summary>Why a player can't learn the next level of a trait; empty: he can.</summary>
    static string WhyNot(Cricketer player, Trait trait)
    {
        int level = LevelOf(player, trait);
        var tree = player.Traits.Select(learnt => (Trait: Trait.Find(learnt.Type)!, learnt.Level))
            .Where(learnt => learnt.Trait.IsForBatting == trait.IsForBatting).ToList();
        return level == Trait.Levels ? "He knows all about it"
            : level == 0 && tree.Exists(learnt => learnt.Trait.Tier == trait.Tier) ? "He has chosen another way"
            : trait.Tier == 2 && !tree.Exists(learnt => learnt.Trait.Tier == 1 && learnt.Level >= 2) ? "Opens with level 2 of the first tier"
            : BestSkill(player) < LeastSkill ? "He has to get better first"
            : KnowsAll(player) ? "He has learnt all that he can"
            : FreeLevels(player) < 1 ? "He needs more experience"
            : "";
    }

    static int WeeksOf(Trait trait, int level) => (level + trait.Tier) / 2;

    /// <summary>How long a player is away for his next level at least; 0: there is none for him.</summary>
    public static int LeastWeeks(Cricketer player) =>
        Trait.All.Where(trait => WhyNot(player, trait) == "").Select(trait => WeeksOf(trait, LevelOf(player, trait) + 1)).DefaultIfEmpty().Min();

    public PlayerCharacteristicsData TreeOf(Cricketer player, bool isForBatting, Manager manager)
    {
        var cards = Trait.All.Where(trait => trait.IsForBatting == isForBatting).Select(trait => Write(player, trait, manager)).ToList();
        float batting = Ratings.Batting(player), bowling = Ratings.Bowling(player);
        bool suits = (isForBatting ? batting / bowling : bowling / batting) is not < Even;
        return new()
        {
            Tier1 = cards.FindAll(card => card.Tier == 1), Tier2 = cards.FindAll(card => card.Tier == 2), ShowConfirmationDialogForSkillMismatch = !suits,
            SkillMismatchMessage = suits ? "" : isForBatting ? "He is a bowler: a batting trait will seldom help him."
                : "He is a batsman: a bowling trait will seldom help him.",
        };
    }

    SkillCharacteristics Write(Cricketer player, Trait trait, Manager manager)
    {
        int held = LevelOf(player, trait), next = Math.Min(held + 1, Trait.Levels);
        bool studies = player.Studies == trait.Type;
        string why = WhyNot(player, trait);
        var card = trait.Card(next);
        card.HasCompleted = held == Trait.Levels;
        card.CurrentSubDescription = card.HasCompleted || held == 0 ? [] : trait.EffectAt(held);
        (card.IsLocked, card.Reason) = (why != "" && held == 0, why == "" && !studies && player.StudiesUntil > 0 ? Busy : why);
        (card.IsCurrentlyInEliteAcademy, card.CanJoinEliteAcademy) = (studies, why == "" && player.StudiesUntil == 0);
        card.NoOfWeeksToTrain = WeeksOf(trait, next);
        card.TimeLeft = studies ? world.Clock.SecondsTo(player.StudiesUntil) : 0;
        card.FillPercentage = studies ? 1 - (player.StudiesUntil - world.Now) / (float)(card.NoOfWeeksToTrain * Week) : 0;
        (card.Credits, card.Finance) = studies ? PriceFor(player.StudiesUntil - world.Now, next) : (0, 0);
        (card.CreditsForInstantCompletion, card.FinanceForInstantCompletion) = PriceFor(card.NoOfWeeksToTrain * (long)Week, next);
        card.HasCoolOffWeeksOfferLeft = studies && IsFree(manager, player);
        card.CanUseFreeWeeksAvailableForInstantCompletion = IsFree(manager, card.NoOfWeeksToTrain * (long)Week);
        card.HasEnoughCreditsAndFinance = manager.Glintcoins >= card.Credits && world.Bank.CanPay(world.Clubs[manager.ClubId], card.Finance);
        (card.RemovalCharacteristicTypeId, card.CreditsRequiredToRemoveCharacteristic) = (trait.Id, PriceOfForgetting);
        card.CanRemove = held > 0 && player.StudiesUntil == 0;
        card.ReasonCantBeRemoved = held == 0 ? "He hasn't learnt it." : "Not while he is at the academy.";
        return card;
    }

    /// <summary>What it costs not to wait for so long.</summary>
    static (int Glintcoins, int Money) PriceFor(long time, int level) =>
        (Math.Max(1, (int)Math.Ceiling(GlintcoinsOfAWeek * (double)time / Week)), MoneyOfALevel * level);

    static int WeeksIn(long time) => (int)Math.Ceiling((double)time / Week);

    /// <summary>Whether his free weeks are enough not to wait for so long.</summary>
    static bool IsFree(Manager manager, long time) => manager.Academy.FreeWeeks >= WeeksIn(time);

    /// <summary>Whether they bring a student back at once.</summary>
    public bool IsFree(Manager manager, Cricketer student) => IsFree(manager, student.StudiesUntil - world.Now);

    /// <summary>Whether enough players stay when he studies. Who is on sale counts as gone already.</summary>
    public bool CanMiss(Cricketer player) => world.Market.Of(player) != null || world.SquadSizes.CanLose(world.Clubs[player.ClubId]);

    public void Send(Club club, Cricketer player, Trait trait)
    {
        world.Loans.Respect(player);
        // asked for once more, as no answer has come
        if (player.Studies == trait.Type) return;
        Refusal.ThrowIf(WhyNot(player, trait));
        if (StudentOf(club) is { } student) throw new Refusal($"{student.Name} is at the academy. Wait until he is back!");
        if (!CanMiss(player)) throw new Refusal("Nobody could play in his place. Sign another player first!");
        (world.Cricketers.Change(player).Studies, player.StudiesUntil) = (trait.Type, world.Now + WeeksOf(trait, LevelOf(player, trait) + 1) * (long)Week);
        world.Squads.Tell(club);
    }

    /// <summary>He knows it at once, whether he is at the academy for it or has never been there.</summary>
    /// <param name="wanted">The level that he is to have then. Who has it already, as no answer has come the first time, pays nothing.</param>
    public void LearnNow(Manager manager, Cricketer player, Trait trait, int wanted)
    {
        world.Loans.Respect(player);
        if (wanted > 0 && LevelOf(player, trait) >= wanted) return;
        bool studies = player.Studies == trait.Type;
        if (!studies && player.StudiesUntil > 0) throw new Refusal(Busy);
        Refusal.ThrowIf(WhyNot(player, trait));
        int level = LevelOf(player, trait) + 1;
        long time = studies ? player.StudiesUntil - world.Now : WeeksOf(trait, level) * (long)Week;
        if (IsFree(manager, time)) world.Managers.Change(manager).Academy.FreeWeeks -= WeeksIn(time);
        else Pay(manager, player, trait, PriceFor(time, level));
        Learn(player, trait);
    }

    void Pay(Manager manager, Cricketer player, Trait trait, (int Glintcoins, int Money) price)
    {
        world.Bank.ChargeGlintcoins(manager, price.Glintcoins, $"{trait.Title} for {player.Name}");
        world.Bank.Charge(world.Clubs[manager.ClubId], price.Money, MoneyKind.EliteAcademy, $"{player.Name} has learnt a trait");
    }

    void Learn(Cricketer player, Trait trait)
    {
        (world.Cricketers.Change(player).Studies, player.StudiesUntil) = ("", 0);
        if (player.Traits.Find(learnt => learnt.Type == trait.Type) is { } learnt) learnt.Level++;
        else player.Traits.Add(new() { Type = trait.Type, Level = 1 });
        if (world.Clubs.Find(player.ClubId) is not { } club) return;
        world.Squads.Tell(club);
        if (world.Managers[club.ManagerId] is var manager && manager.Academy.LookedAt == player.Id) world.Managers.Change(manager).Academy.LookedAt = 0;
    }

    /// <summary>What rests on a trait goes with it.</summary>
    public void Forget(Manager manager, Cricketer player, Trait trait)
    {
        world.Loans.Respect(player);
        if (LevelOf(player, trait) == 0) throw new Refusal("He hasn't learnt it.");
        if (player.StudiesUntil > 0) throw new Refusal("Not while he is at the academy.");
        world.Bank.ChargeGlintcoins(manager, PriceOfForgetting, $"{player.Name} forgets a trait");
        world.Cricketers.Change(player).Traits.RemoveAll(learnt =>
            learnt.Type == trait.Type || trait.Tier == 1 && Trait.Find(learnt.Type) is { Tier: 2 } above && above.IsForBatting == trait.IsForBatting);
    }

    /// <summary>Computer managers send theirs too, out of season, and as often as others can.</summary>
    public void PassSeason()
    {
        foreach (var club in world.Clubs.Where(club => club.PlayerIds.Count >= LineupRules.Eleven && !world.IsManaged(club.Id)).ToList())
            for (int course = 0; course < CoursesOfASeason; course++) TeachBest(club);
    }

    /// <summary>The best who is ready learns what suits his place in the side.</summary>
    void TeachBest(Club club)
    {
        if (world.PlayersOf(club).Where(CanGo).MaxBy(Ratings.SkillIndex) is not { } player) return;
        var order = Lineups.Choose(world.AvailableOf(club), temper: club.Id);
        int place = order.BattingPositions.Find(place => place.PlayerId == player.Id)?.Position ?? 0;
        var overs = order.BowlingPositions.FindAll(over => over.PlayerId == player.Id);
        var open = Trait.All.Where(trait => trait.IsForBatting == player.BattingSeam > player.BowlingMain && WhyNot(player, trait) == "").ToList();
        if (open.Count > 0) Learn(player, world.Dice.Pick(open.FindAll(Suits) is { Count: > 0 } fitting ? fitting : open));

        bool Suits(Trait trait) => trait.Type switch
        {
            "dasher" => place <= 3,
            "finisher" => place > 3,
            _ => trait.Tier == 2 || TraitMoments.SuitsPlace(trait.Type, place) || overs.Exists(over => TraitMoments.SuitsOver(trait.Type, over.OverNumber)),
        };
    }
}

/// <summary>What a manager has left at the academy.</summary>
sealed class AcademyBook : IManagerBook
{
    /// <summary>Weeks of learning that he can skip for nothing.</summary>
    public int FreeWeeks = 2;

    /// <summary>What each of the last manager levels brings, when nothing is left to open.</summary>
    public const int WeeksOfALevel = 4;

    /// <summary>The player whose traits he has looked at when he was told that there is something to learn.</summary>
    public int LookedAt;

    public IManagerBook Arrive(Arrival arrival) => new AcademyBook { FreeWeeks = Math.Clamp(FreeWeeks, 0, new AcademyBook().FreeWeeks) };
}

sealed partial class Manager
{
    public AcademyBook Academy = new();
}

sealed partial class World
{
    /// <summary>Those who are at the academy.</summary>
    public Index<bool, Cricketer> Students => field ??= Cricketers.By(player => player.StudiesUntil > 0);
    public Academy Academy => field ??= Part<Academy>();
}
