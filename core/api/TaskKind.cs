namespace Vantrel.Core;

/// <summary>What home tells a manager to do, where the game knows more about it than its words: how it looks, and where it leads.</summary>
public static class TaskKind
{
    public const string
        FiveOver = "F5", Lineup = "SET_LINE_UP", Preparation = "COMPLETE_PREPARATION_BAR", Training = "TRAINING", Scout = "SCOUT", CoachCards = "PC_CARD",
        VictoryKit = "VICTORY_KIT", FreeKit = "FREE_KIT", Alliance = "ALLIANCE", Password = "SAVE_PROGRESS", Account = "CONNECT_FB",
        PlayerForSale = "PLAYER_FOR_SALE";
}
