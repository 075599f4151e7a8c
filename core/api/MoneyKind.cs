namespace Vantrel.Core;

/// <summary>The categories of a club's income and expenses.</summary>
public static class MoneyKind
{
    public const string
        League = "League", Stadium = "Stadium", Auction = "Auction", Alliance = "Alliance", FiveOvers = "F5", Achievements = "Achievement",
        Tournaments = "Tournament", Cups = "Cups", Others = "Others", Scouting = "Scout", EliteAcademy = "Elite Academy", Salaries = "Player Salary",
        Gym = "Gym", CoachCards = "Personal Coach Card";
}
