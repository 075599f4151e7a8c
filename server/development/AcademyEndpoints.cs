namespace Vantrel.Server;

/// <summary>Endpoints for the academy, where players learn traits.</summary>
sealed class AcademyEndpoints : Endpoints
{
    public AcademyEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetEliteAcademyPage).To(ShowSquad);
        Map(ApiHelper.GetTraitTrees).To((manager, id) => TreesOf(FindOwnPlayer(manager, id), manager));
        Map(ApiHelper.SendToAcademy).To(Send);
        Map(ApiHelper.LearnTraitNow).To(LearnNow);
        Map(ApiHelper.RemoveTrait).To(RemoveTrait);
        Map(ApiHelper.MarkEliteAcademyUrgentTaskClicked)
            .To(
                (manager, id) =>
                    RespondAfter(() =>
                        World.Managers.Edit(manager).Academy.RemindedPlayerId = FindOwnPlayer(manager, id).Id
                    )
            );
    }

    static Trait FindTrait(int id) => Trait.Find(id) ?? throw new Refusal("There is no such trait.");

    /// <param name="player">The player whose traits to return, or null to return only the player at the academy and the
    /// free weeks.</param>
    TraitTreesData TreesOf(Cricketer? player, Manager manager) =>
        new()
        {
            Batting = player == null ? new() : World.Academy.TreeOf(player, isForBatting: true, manager),
            Bowling = player == null ? new() : World.Academy.TreeOf(player, isForBatting: false, manager),
            PlayerInEliteAcademy = StudentOf(manager) is { } student ? World.CardFor(manager, student) : new(),
            FreeWeeks = manager.Academy.FreeWeeks,
            WhyNotLeave = player == null || World.Academy.CanSpare(player) ? "" : "You have nobody to take his place",
        };

    Cricketer? StudentOf(Manager manager) => World.Academy.StudentOf(ClubOf(manager));

    EliteAcademyPageData ShowSquad(Manager manager)
    {
        // managers don't spend anything on players whom they are selling
        var squad = World
            .PlayersOf(ClubOf(manager))
            .Where(player => player.Loan == null && World.Market.Of(player) == null)
            .OrderByDescending(Ratings.Best)
            .ToList();
        var skilled = squad.FindAll(player => Academy.BestSkill(player) >= Academy.MinSkill);
        var unskilled = squad.FindAll(player => Academy.BestSkill(player) < Academy.MinSkill);
        return new()
        {
            QualifiedSquad = new() { Players = [.. skilled.Where(HasExperience).Select(Ready)] },
            TraitTrees = TreesOf(StudentOf(manager), manager),
            InexperiencedPlayers =
            [
                .. skilled
                    .Where(player => !HasExperience(player))
                    .Select(player => Card(player, ExperienceFor(player))),
            ],
            UnskilledPlayers = [.. unskilled.Select(player => Card(player, Academy.MinSkill))],
        };

        Player Ready(Cricketer player)
        {
            var card = World.CardFor(manager, player);
            card.MinWeeksToLearnTrait = Academy.MinWeeksFor(player);
            return card;
        }

        Player Card(Cricketer player, int target)
        {
            var card = World.CardFor(manager, player);
            card.TargetSkillLevelName = Player.GetLevelName(target);
            return card;
        }

        static bool HasExperience(Cricketer player) => Academy.IsReady(player) || Academy.KnowsAll(player);

        static int ExperienceFor(Cricketer player) =>
            Academy.MinExperience + Academy.ExperiencePerLevel * player.Traits.Sum(trait => trait.Level);
    }

    ApiResponse Send(Manager manager, int traitId, int id)
    {
        var player = FindOwnPlayer(manager, id);
        World.Academy.Send(ClubOf(manager), player, FindTrait(traitId));
        return new()
        {
            Message =
                $"{player.Name} is on his way to the "
                + $"academy.{(World.Academy.HasFreeWeeksFor(manager, player) ? " Use your free weeks to bring him back at once!" : "")}",
        };
    }

    ApiResponse LearnNow(Manager manager, int traitId, int id, int level)
    {
        var player = FindOwnPlayer(manager, id);
        World.Academy.LearnNow(manager, player, FindTrait(traitId), level);
        return new() { Message = $"{player.Name} has learnt it!" };
    }

    ApiResponse RemoveTrait(Manager manager, int traitId, int id)
    {
        var player = FindOwnPlayer(manager, id);
        World.Academy.RemoveTrait(manager, player, FindTrait(traitId));
        return new() { Message = $"{player.Name} has forgotten it." };
    }
}
