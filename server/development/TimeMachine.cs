namespace Vantrel.Server;

/// <summary>
/// The time machine, which raises one skill of a player to a higher level. It costs Glintcoins, and makes the player
/// older.
/// </summary>
sealed class TimeMachine(World world)
{
    const int MaxLevelsAtOnce = 7;

    /// <summary>
    /// Each level costs this many Glintcoins times the level. At half the price, whoever collected every Glintcoin won
    /// nine of ten matches.
    /// </summary>
    const int PricePerLevel = 6;
    const int MaxSuggestedAge = 22 * Player.DaysAYear;
    const int MaxAge = 33 * Player.DaysAYear;

    /// <summary>
    /// The time machine is only suggested to managers who have at least this many times its price in Glintcoins.
    /// </summary>
    const int MinGlintcoinRatio = 3;

    /// <summary>
    /// Reaching a level makes a player older by <see cref="DaysPerLevel"/>, plus <see cref="ExtraDays"/> times the
    /// level.
    /// </summary>
    const int DaysPerLevel = 24;
    const int ExtraDays = 4;

    /// <summary>
    /// Whether a player can use the time machine. Clubs of newcomers have to reach the pyramid first.
    /// </summary>
    public bool IsOpenTo(Cricketer player) =>
        !world.Qualifiers.IsNewcomer(world.Clubs[player.ClubId])
        && player.Loan == null
        && world.Market.AuctionOf(player) == null;

    List<Cricketer> FirstElevenOf(Manager manager) =>
        world.FiveOverSides.SideOf(world.Clubs[manager.ClubId], LineupRules.Eleven);

    /// <summary>
    /// The best bowler in the first eleven for whom the manager can already afford the time machine, or null if there
    /// is none.
    /// </summary>
    public Cricketer? FindAffordableBowler(Manager manager) =>
        FirstElevenOf(manager)
            .Where(player =>
                Squads.RoleOf(player) == Role.Bowler
                && IsOpenTo(player)
                && CoversNextLevel(manager.Glintcoins, player, Skill.BowlingMain)
            )
            .MaxBy(player => player.BowlingMain);

    /// <summary>
    /// The best young player in the first eleven whom the time machine would make visibly better for a small part of
    /// the manager's Glintcoins. Null if there is none.
    /// </summary>
    public Cricketer? SuggestedPlayer(Manager manager) =>
        FirstElevenOf(manager).Where(player => IsSuggested(player, manager)).MaxBy(Ratings.SkillIndex);

    bool IsSuggested(Cricketer player, Manager manager)
    {
        bool isYoung = PlayerCards.AgeInDays(player, world.Now) < MaxSuggestedAge;
        if (!isYoung || !IsOpenTo(player))
            return false;
        var bestSkill = SkillsOf(player).First();
        return MakesDifference(bestSkill, player)
            && CoversNextLevel(manager.Glintcoins / MinGlintcoinRatio, player, bestSkill);
    }

    public DashboardTask? TaskOf(Manager manager)
    {
        if (SuggestedPlayer(manager) is not { } player)
            return null;
        return new()
        {
            Type = "TIME_MACHINE",
            Title = $"The time machine could improve {player.Name}",
            IconPath = "LevelUp/players",
            PageName = PageNames.Player,
            PageArguments = PageArguments.Of(("id", player.Id), ("show_arrow_pointer_over_time_machine", true)),
        };
    }

    /// <summary>
    /// Whether a higher level in a skill would make a difference to the team. It wouldn't if the player has nearly
    /// reached the level anyway, or if the skill is fielding, because nobody is selected for that.
    /// </summary>
    static bool MakesDifference(Skill skill, Cricketer player) =>
        skill != Skill.Fielding && SkillPoints.ProgressOf(skill.PointsOf(player)) < .5f;

    /// <summary>
    /// Whether the Glintcoins cover the full price of the skill's next level. The actual price is lower if the player
    /// is close to that level, but that is no reason to suggest the time machine.
    /// </summary>
    bool CoversNextLevel(int glintcoins, Cricketer player, Skill skill) =>
        LevelsFor(player, skill).FirstOrDefault() is { } next && PricePerLevel * next.Level <= glintcoins;

    /// <summary>All skills, the player's best first.</summary>
    public static IEnumerable<Skill> SkillsOf(Cricketer player) =>
        Skill.All.OrderByDescending(skill => skill.PointsOf(player));

    /// <summary>Returns the levels that a skill could reach, or the reason why there are none.</summary>
    public TimeMachineLevelsData ListLevels(Cricketer player, string key)
    {
        if (!IsOpenTo(player))
            return new() { WhyNoLevels = "He can't use the time machine now." };
        var skill = Skill.Find(key);
        var levels = LevelsFor(player, skill).ToList();
        bool isTooOld = levels.Count == 0 && SkillPoints.LevelOf(skill.PointsOf(player)) < SkillScale.Max;
        return new()
        {
            Levels = levels,
            WhyNoLevels = isTooOld
                ? "Another level would cost him more years than he has left. Try somebody younger!"
                : "",
        };
    }

    /// <summary>The levels that a skill could reach, the lowest first.</summary>
    IEnumerable<TimeMachineLevel> LevelsFor(Cricketer player, Skill skill)
    {
        int points = skill.PointsOf(player);
        int currentLevel = SkillPoints.LevelOf(points);
        int maxLevel = Math.Min(SkillScale.Max, currentLevel + MaxLevelsAtOnce);
        int age = PlayerCards.AgeInDays(player, world.Now);
        int price = 0;
        for (int level = currentLevel + 1; level <= maxLevel; level++)
        {
            // the part of a level that the player has already learnt costs nothing
            int missingPoints = Math.Min(SkillPoints.PerLevel, SkillPoints.PerLevel * level - points);
            age += ShareOf(DaysPerLevel + ExtraDays * level, missingPoints);
            price += ShareOf(PricePerLevel * level, missingPoints);
            if (age > MaxAge)
                yield break;
            yield return new()
            {
                Level = level,
                LevelName = Player.GetLevelName(level),
                ResultingAge = age,
                GlintcoinsRequired = price,
            };
        }
    }

    /// <summary>The share of a whole level's cost that some of its points cost, rounded up.</summary>
    static int ShareOf(int costOfLevel, int points) =>
        (costOfLevel * points + SkillPoints.PerLevel - 1) / SkillPoints.PerLevel;

    /// <summary>Raises a skill to a level, and makes the player older.</summary>
    /// <param name="key">The <see cref="Skill.CardKey"/> of the skill.</param>
    public TimeMachineResult RaiseSkill(Manager manager, Cricketer player, string key, int level)
    {
        var skill = Skill.Find(key);
        EnsureOpenTo(player);
        if (LevelsFor(player, skill).FirstOrDefault(possible => possible.Level == level) is not { } wanted)
            throw new Refusal("He can't reach that level.");
        if (manager.Glintcoins < wanted.GlintcoinsRequired)
            throw new Refusal("You don't have enough Glintcoins!", ResponseStatus.GlintcoinsRequired);
        world.Bank.ChargeGlintcoins(manager, wanted.GlintcoinsRequired, $"Time machine: {player.Name}");

        int skillIndexBefore = Ratings.SkillIndex(player);
        int pointsBefore = skill.PointsOf(player);
        long priceBefore = world.MarketPrices.PriceOf(player);
        long addedDays = wanted.ResultingAge - PlayerCards.AgeInDays(player, world.Now);
        world.Cricketers.Edit(player).BornAt -= addedDays * WorldClock.Day;
        world.SquadLog.ApplyAndLog(player, () => skill.SetPoints(player, SkillPoints.PerLevel * level));
        world.MarketPrices.RecordImprovement(player, priceBefore);
        return CreateResult(player, skill, skillIndexBefore, pointsBefore);
    }

    void EnsureOpenTo(Cricketer player)
    {
        world.Loans.EnsureNotOnLoan(player);
        if (world.Market.AuctionOf(player) != null)
            throw new Refusal("He is for sale.");
        if (!IsOpenTo(player))
            throw new Refusal($"The time machine opens in Division {Format.Roman(Pyramid.Divisions)}.");
    }

    static TimeMachineResult CreateResult(Cricketer player, Skill skill, int skillIndexBefore, int pointsBefore)
    {
        int skillIndex = Ratings.SkillIndex(player);
        int points = skill.PointsOf(player);
        string[] names = player.Name.Split(' ', 2);
        return new()
        {
            FirstName = names[0],
            LastName = names.ElementAtOrDefault(1) ?? "",
            SkillIndex = skillIndex,
            SkillIndexIncrease = skillIndex - skillIndexBefore,
            SkillGains =
            [
                new()
                {
                    SkillName = skill.Name,
                    Increase = points - pointsBefore,
                    PointsAfter = points,
                },
            ],
        };
    }
}

sealed partial class World
{
    public TimeMachine TimeMachine => field ??= Component<TimeMachine>();
}
