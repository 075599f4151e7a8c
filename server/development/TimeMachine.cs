namespace Vantrel.Server;

/// <summary>
/// The time machine, which raises one skill of a player to a higher level. It costs Glintcoins, and makes the player
/// older.
/// </summary>
sealed class TimeMachine(World world)
{
    const int MaxLevelsAtOnce = 7;
    const int PricePerLevel = 3;
    const int MaxSuggestedAge = 22 * Player.DaysAYear;
    const int MaxAge = 33 * Player.DaysAYear;

    /// <summary>
    /// The time machine is only suggested to managers who have at least this many times its price in Glintcoins.
    /// </summary>
    const int MinGlintcoinRatio = 5;

    /// <summary>
    /// Reaching a level makes a player older by <see cref="DaysPerLevel"/>, plus <see cref="DaysMore"/> times the
    /// level.
    /// </summary>
    const int DaysPerLevel = 24;
    const int DaysMore = 4;

    /// <summary>
    /// Whether a player can use the time machine. Clubs of newcomers have to reach the pyramid first.
    /// </summary>
    public bool IsOpenTo(Cricketer player) =>
        !world.Qualifiers.IsNewcomer(world.Clubs[player.ClubId])
        && player.Loan == null
        && world.Market.Of(player) == null;

    /// <summary>
    /// The best bowler in the first eleven for whom the manager can already afford the time machine, or null if there
    /// is none.
    /// </summary>
    public Cricketer? AffordableBowler(Manager manager) =>
        world
            .FiveOverSides.Of(world.Clubs[manager.ClubId], LineupRules.Eleven)
            .Where(player =>
                Squads.RoleOf(player) == Role.Bowler
                && IsOpenTo(player)
                && IsWorthIt(player, Skill.BowlingMain, manager.Glintcoins)
            )
            .MaxBy(player => player.BowlingMain);

    /// <summary>
    /// The best young player in the first eleven whom the time machine would make visibly better for a small part of
    /// the manager's Glintcoins. Null if there is none.
    /// </summary>
    public Cricketer? Candidate(Manager manager) =>
        world
            .FiveOverSides.Of(world.Clubs[manager.ClubId], LineupRules.Eleven)
            .Where(player =>
                PlayerCards.AgeInDays(player, world.Now) < MaxSuggestedAge
                && IsOpenTo(player)
                && MakesDifference(SkillsOf(player).First(), player)
                && IsWorthIt(player, SkillsOf(player).First(), manager.Glintcoins / MinGlintcoinRatio)
            )
            .MaxBy(Ratings.SkillIndex);

    public DashboardTask? TaskOf(Manager manager) =>
        Candidate(manager) is not { } player
            ? null
            : new()
            {
                Type = "TIME_MACHINE",
                Title = $"The time machine could improve {player.Name}",
                IconPath = "LevelUp/players",
                PageName = PageNames.Player,
                PageArguments = PageArguments.Of(("id", player.Id), ("show_arrow_pointer_over_time_machine", true)),
            };

    /// <summary>
    /// Whether a higher level in a skill would make a difference to the team. It wouldn't if the player has nearly
    /// reached the level anyway, or if the skill is fielding, because nobody is selected for that.
    /// </summary>
    static bool MakesDifference(Skill skill, Cricketer player) =>
        skill != Skill.Fielding && SkillPoints.ProgressOf(skill.Of(player)) < .5f;

    /// <summary>
    /// Whether the Glintcoins cover the full price of the skill's next level. The actual price is lower if the player
    /// is close to that level, but that is no reason to suggest the time machine.
    /// </summary>
    bool IsWorthIt(Cricketer player, Skill skill, int glintcoins) =>
        Offer(player, skill).FirstOrDefault() is { } next && PricePerLevel * next.Level <= glintcoins;

    /// <summary>All skills, the player's best first.</summary>
    public static IEnumerable<Skill> SkillsOf(Cricketer player) =>
        Skill.All.OrderByDescending(skill => skill.Of(player));

    /// <summary>Returns the levels that a skill could reach, or the reason why there are none.</summary>
    public TimeMachineLevelsData Show(Cricketer player, string key)
    {
        if (!IsOpenTo(player))
            return new() { WhyNoLevels = "He can't use the time machine now." };
        var skill = Skill.Find(key);
        List<TimeMachineLevel> levels = [.. Offer(player, skill)];
        bool isTooOld = levels.Count == 0 && SkillPoints.LevelOf(skill.Of(player)) < SkillScale.Max;
        return new()
        {
            Levels = levels,
            WhyNoLevels = isTooOld
                ? "Another level would cost him more years than he has left. Try somebody younger!"
                : "",
        };
    }

    /// <summary>The levels that a skill could reach, the lowest first.</summary>
    IEnumerable<TimeMachineLevel> Offer(Cricketer player, Skill skill)
    {
        int now = SkillPoints.LevelOf(skill.Of(player));
        int age = PlayerCards.AgeInDays(player, world.Now);
        int price = 0;
        int missing = SkillPoints.PerLevel * (now + 1) - skill.Of(player);
        for (
            int level = now + 1;
            level <= Math.Min(SkillScale.Max, now + MaxLevelsAtOnce);
            level++, missing = SkillPoints.PerLevel
        )
        {
            age += Missing(DaysPerLevel + DaysMore * level);
            price += Missing(PricePerLevel * level);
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

        // the part of a level that the player has already learnt costs nothing
        int Missing(int ofALevel) => (ofALevel * missing + SkillPoints.PerLevel - 1) / SkillPoints.PerLevel;
    }

    public TimeMachineResult Travel(Manager manager, Cricketer player, string key, int level)
    {
        var skill = Skill.Find(key);
        world.Loans.EnsureNotOnLoan(player);
        if (!IsOpenTo(player))
            throw new Refusal(
                world.Market.Of(player) != null
                    ? "He is for sale."
                    : $"The time machine opens in Division {Format.Roman(Pyramid.Divisions)}."
            );
        var wanted = Offer(player, skill).FirstOrDefault(offer => offer.Level == level)
            ?? throw new Refusal("He can't reach that level.");
        if (manager.Glintcoins < wanted.GlintcoinsRequired)
            throw new Refusal("You don't have enough Glintcoins!", ResponseStatus.GlintcoinsRequired);
        world.Bank.PayGlintcoins(manager, -wanted.GlintcoinsRequired, $"Time machine: {player.Name}");

        int before = Ratings.SkillIndex(player);
        int pointsBefore = skill.Of(player);
        world.Cricketers.Edit(player).BornAt -=
            (long)(wanted.ResultingAge - PlayerCards.AgeInDays(player, world.Now)) * WorldClock.Day;
        world.SquadLog.ApplyAndLog(player, () => skill.Set(player, SkillPoints.PerLevel * level));
        int index = Ratings.SkillIndex(player);
        var names = player.Name.Split(' ', 2);
        return new()
        {
            FirstName = names[0],
            LastName = names.ElementAtOrDefault(1) ?? "",
            SkillIndex = index,
            SkillIndexIncrease = index - before,
            SkillGains =
            [
                new()
                {
                    SkillName = skill.Name,
                    Increase = skill.Of(player) - pointsBefore,
                    PointsAfter = skill.Of(player),
                },
            ],
        };
    }
}

sealed partial class World
{
    public TimeMachine TimeMachine => field ??= Component<TimeMachine>();
}
