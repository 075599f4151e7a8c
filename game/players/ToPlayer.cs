using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <summary>The page of a player, who can belong to any club.</summary>
/// <param name="IsFromTask">Whether the manager comes from a task about a trait that the player can learn.</param>
/// <param name="PointsAtTimeMachine">Whether a hand points at the time machine, even if the manager has used it
/// before.</param>
/// <param name="Section">The index of the tab to open. It is kept when the manager moves on to another player, so that
/// the two can be compared.</param>
[Page(PageNames.Player, "Player", Icon.AccountBadge, OtherNames = ["PlayerProfilePage"])]
public sealed record ToPlayer(
    int Id,
    bool ComingFromAuctionListPage = false,
    bool OpenAcademyPage = false,
    bool ShowTimeMachineTutorial = false,
    [property: JsonPropertyName("from_my_task")] bool IsFromTask = false,
    [property: JsonPropertyName("show_arrow_pointer_over_time_machine")] bool PointsAtTimeMachine = false,
    int Section = 0
) : Route;
