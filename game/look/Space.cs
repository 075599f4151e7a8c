namespace Vantrel.Look;

/// <summary>Every measure, in units of a 720 wide page.</summary>
public static class Space
{
    public const float Edge = 24, Large = 24, Medium = 16, Small = 10, Tiny = 6;
    public const float Touch = 72, Button = 88, MainButton = 100, Field = 80, TopBar = 100, Menu = 112;
    public const float Corner = 24, SmallCorner = 16;

    /// <summary>How far a panel's shadow reaches.</summary>
    public const float Shadow = 34;
}
