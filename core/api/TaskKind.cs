namespace Vantrel.Core;

/// <summary>The types of tasks on the home page that have their own picture or action.</summary>
public static class TaskKind
{
    public const string
        FiveOver = "F5", Lineup = "SET_LINE_UP", Preparation = "COMPLETE_PREPARATION_BAR", Training = "TRAINING", Scout = "SCOUT", CoachCards = "PC_CARD",
        VictoryKit = "VICTORY_KIT", FreeKit = "FREE_KIT", Alliance = "ALLIANCE", Password = "SAVE_PROGRESS", Account = "CONNECT_FB",
        PlayerForSale = "PLAYER_FOR_SALE";
}
