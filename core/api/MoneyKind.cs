/*
 * Names the categories under which a club's money is booked, as texts. Several texts differ from
 * their constants' names, so code should compare with the constant and not with its name.
 */
namespace Vantrel.Core;

/// <summary>The categories of a club's income and expenses.</summary>
public static class MoneyKind
{
    public const string League = "League";
    public const string Stadium = "Stadium";
    public const string Auction = "Auction";
    public const string Alliance = "Alliance";
    /// <summary>
    /// The text is the short "F5", not the constant's name.
    /// </summary>
    public const string FiveOvers = "F5";
    public const string Achievements = "Achievement";
    public const string Tournaments = "Tournament";
    public const string Cups = "Cups";
    public const string Others = "Others";
    public const string Scouting = "Scout";
    public const string EliteAcademy = "Elite Academy";
    public const string Salaries = "Player Salary";
    public const string Gym = "Gym";
    public const string CoachCards = "Personal Coach Card";
}
