namespace Vantrel.Core;

/// <summary>What a manager says who is asked to rate the game.</summary>
public static class RatingAnswer
{
    public const int Yes = 1, NotNow = 2, Never = 3;
}
