namespace Vantrel.Core;

/// <summary>A manager's progress in five-over matches. The first matches have special rules and hints.</summary>
public static class ManagerStage
{
    public const string Tutorial = "tutorial_match_1";
    public const string FirstWorldTourMatch = "world_tour_win_match_1";
    public const string SecondWorldTourMatch = "world_tour_win_match_2";
    public const string Regular = "local_engine_match";

    /// <param name="played">The number of five-over matches that the manager has played.</param>
    public static string For(bool hasCompletedTutorial, int played)
    {
        if (!hasCompletedTutorial)
            return Tutorial;
        return played switch
        {
            0 => FirstWorldTourMatch,
            1 => SecondWorldTourMatch,
            _ => Regular,
        };
    }
}
