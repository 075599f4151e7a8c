/*
 * Answers the game client's academy requests: it looks up what a request names, leaves the rules
 * of learning to World.Academy and shapes the result for display. The constructor binds each API
 * call to a handler. Handlers that change something resolve the player through FindOwnPlayer
 * first, and those that deal with a trait resolve it through FindTrait. ShowTrees serves both a
 * request of its own and the squad page, which embeds its result.
 */
namespace Vantrel.Server;

/// <summary>Endpoints for the academy, where players learn traits.</summary>
sealed class AcademyEndpoints : Endpoints
{
    public AcademyEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetEliteAcademyPage).To(ShowSquad);
        // The lookup happens here and not in ShowTrees, because ShowSquad calls that method with a
        // player it already has, or with null.
        Map(ApiHelper.GetTraitTrees).To((manager, id) => ShowTrees(FindOwnPlayer(manager, id), manager));
        Map(ApiHelper.SendToAcademy).To(Send);
        Map(ApiHelper.LearnTraitNow).To(LearnNow);
        Map(ApiHelper.RemoveTrait).To(RemoveTrait);
        Map(ApiHelper.MarkEliteAcademyUrgentTaskClicked).To(MarkReminderFollowed);
    }

    /// <summary>
    /// Runs while the arguments of the academy call are evaluated, so an unknown id ends the
    /// request before the academy changes anything.
    /// </summary>
    static Trait FindTrait(int id) => Trait.Find(id) ?? throw new Refusal("There is no such trait.");

    /// <param name="player">The player whose traits to return, or null to return only the player at the academy and the
    /// free weeks.</param>
    TraitTreesData ShowTrees(Cricketer? player, Manager manager)
    {
        var data = new TraitTreesData { FreeWeeks = manager.Academy.FreeWeeks };
        // With nobody at the academy, PlayerInEliteAcademy keeps its default.
        if (StudentOf(manager) is { } student)
            data.PlayerInEliteAcademy = World.CardFor(manager, student);
        if (player != null)
        {
            data.Batting = World.Academy.TreeOf(player, isForBatting: true, manager);
            data.Bowling = World.Academy.TreeOf(player, isForBatting: false, manager);
            // An empty string means that he can be spared.
            data.WhyNotLeave = World.Academy.CanSpare(player) ? "" : "You have nobody to take his place";
        }
        return data;
    }

    Cricketer? StudentOf(Manager manager) => World.Academy.StudentOf(ClubOf(manager));

    /// <summary>
    /// Players on loan or up for auction are in none of the three lists, but the student in
    /// TraitTrees is looked up separately and skips that filter.
    /// </summary>
    EliteAcademyPageData ShowSquad(Manager manager)
    {
        // managers don't spend anything on players whom they are selling
        var squad = World
            .PlayersOf(ClubOf(manager))
            .Where(player => player.Loan == null && World.Market.AuctionOf(player) == null)
            .OrderByDescending(Ratings.Best)
            .ToList();
        // A best skill of exactly MinSkill is enough. FindAll keeps the order, so each list still
        // starts with the highest rated player.
        var skilled = squad.FindAll(player => Academy.FindBestSkill(player) >= Academy.MinSkill);
        var unskilled = squad.FindAll(player => Academy.FindBestSkill(player) < Academy.MinSkill);
        var qualified = skilled.FindAll(IsExperienced);
        // Experience is tested only among the skilled, so a player who lacks both is listed once,
        // as unskilled. With traits at levels 2 and 1, the target is MinExperience plus 3 times
        // ExperiencePerLevel.
        var inexperienced = skilled.FindAll(player => !IsExperienced(player));
        return new()
        {
            QualifiedSquad = new() { Players = qualified.ConvertAll(CreateQualifiedCard) },
            TraitTrees = ShowTrees(StudentOf(manager), manager),
            InexperiencedPlayers = inexperienced.ConvertAll(player => CreateCard(player, ExperienceNeededBy(player))),
            UnskilledPlayers = unskilled.ConvertAll(player => CreateCard(player, Academy.MinSkill)),
        };

        Player CreateQualifiedCard(Cricketer player)
        {
            var card = World.CardFor(manager, player);
            card.MinWeeksToLearnTrait = Academy.MinWeeksFor(player);
            return card;
        }

        // The target is an experience level for inexperienced players but a skill level for
        // unskilled ones.
        Player CreateCard(Cricketer player, int targetLevel)
        {
            var card = World.CardFor(manager, player);
            card.TargetSkillLevelName = Player.GetLevelName(targetLevel);
            return card;
        }
    }

    /// <summary>
    /// KnowsAll keeps a player with nothing left to learn among the qualified, instead of giving
    /// him a target for a next level.
    /// </summary>
    static bool IsExperienced(Cricketer player) => Academy.IsReady(player) || Academy.KnowsAll(player);

    /// <summary>The experience level that a player needs for his next trait level.</summary>
    static int ExperienceNeededBy(Cricketer player) =>
        Academy.MinExperience + Academy.ExperiencePerLevel * player.Traits.Sum(trait => trait.Level);

    ApiResponse Send(Manager manager, int traitId, int id)
    {
        var player = FindOwnPlayer(manager, id);
        World.Academy.SendPlayer(ClubOf(manager), player, FindTrait(traitId));
        string message = $"{player.Name} is on his way to the academy.";
        if (World.Academy.HasFreeWeeksFor(manager, player))
            message += " Use your free weeks to bring him back at once!";
        return new() { Message = message };
    }

    TraitLearntResponse LearnNow(Manager manager, int traitId, int id, int level)
    {
        var player = FindOwnPlayer(manager, id);
        // Must be read before LearnNow, which can end his stay. Only a player who was away gets a
        // text about his inclusion.
        bool wasAway = player.StudiesUntil > 0;
        World.Academy.LearnNow(manager, player, FindTrait(traitId), level);
        return new()
        {
            Message = $"{player.Name} has learnt it!",
            Role = wasAway ? World.MissingPlayers.DescribeInclusion(ClubOf(manager), player) : "",
        };
    }

    ApiResponse RemoveTrait(Manager manager, int traitId, int id)
    {
        var player = FindOwnPlayer(manager, id);
        World.Academy.RemoveTrait(manager, player, FindTrait(traitId));
        return new() { Message = $"{player.Name} has forgotten it." };
    }

    ApiResponse MarkReminderFollowed(Manager manager, int id)
    {
        // Holds one id, so a later call replaces the earlier player.
        World.Managers.Edit(manager).Academy.RemindedPlayerId = FindOwnPlayer(manager, id).Id;
        return new();
    }
}
