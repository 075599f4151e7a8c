namespace Vantrel.Core;

/// <summary>The types of tasks on the home page that have their own picture or action.</summary>
public static class TaskKind
{
    public const string FiveOver = "F5";
    public const string Lineup = "SET_LINE_UP";
    public const string Preparation = "COMPLETE_PREPARATION_BAR";
    public const string Training = "TRAINING";
    public const string Scout = "SCOUT";
    public const string CoachCards = "PC_CARD";
    public const string VictoryKit = "VICTORY_KIT";
    public const string FreeKit = "FREE_KIT";
    public const string Alliance = "ALLIANCE";
    public const string Password = "SAVE_PROGRESS";
    public const string Account = "CONNECT_FB";
    public const string PlayerForSale = "PLAYER_FOR_SALE";
}
