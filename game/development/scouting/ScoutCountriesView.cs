namespace Vantrel.Game;

/// <summary>
/// A table of all countries, with the talent of the players whom the scout finds there and the cost of his stay.
/// </summary>
/// <param name="countryChosen">Called with the country that the manager presses.</param>
public sealed class ScoutCountriesView(TravellingScout scout, Action<YouthScoutCountry> countryChosen) : PopupView
{
    protected override Node Build()
    {
        var table = CreateTable();
        table.Show(scout.Countries);
        return new Sheet("Where should he look?", CloseButton, new ScrollView { Grow = 1, Child = table });
    }

    ListTable<YouthScoutCountry> CreateTable() =>
        new(
            new("#", country => $"{country.WorldRank}", 44) { SortKey = country => country.WorldRank },
            new("", _ => "", 54) { CreatePicture = CreateFlag },
            new("Country", country => country.Name) { Note = StateOf },
            new("Talent", country => $"{country.MinPotential} – 100%", 140)
            {
                IsMain = true,
                SortKey = country => country.MinPotential,
            },
            new("Cost", country => Format.Money(country.WeeklyExpenses), 96)
            {
                SortKey = country => country.WeeklyExpenses,
            }
        )
        {
            RowHeight = 78,
            IsOwn = IsDestination,
            RowPressed = ChooseCountry,
        };

    void ChooseCountry(YouthScoutCountry country)
    {
        ClosePopup();
        countryChosen(country);
    }

    /// <summary>Whether the scout is in the country, or on his way there.</summary>
    bool IsDestination(YouthScoutCountry country) => country.Id == scout.GetDestination().Id;

    string StateOf(YouthScoutCountry country)
    {
        if (IsDestination(country))
            return scout.CanSendScoutToOtherCountry() ? "Your scout is here" : "Your scout is on his way";
        return country.IsUnlocked ? "" : country.UnlockRequirement;
    }

    static (Node, Action<YouthScoutCountry>) CreateFlag()
    {
        var flag = new Picture("", 48);
        return (flag, country =>
        {
            flag.Source = "Sprites/CountryFlags/" + country.GetFlagName();
            flag.Alpha = country.IsUnlocked ? 1 : .4f;
        });
    }
}
