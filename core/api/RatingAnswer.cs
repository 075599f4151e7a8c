namespace Vantrel.Core;

/// <summary>The manager's possible answers when asked to rate the game.</summary>
public static class RatingAnswer
{
    public const int Yes = 1;
    public const int NotNow = 2;
    public const int Never = 3;
}
