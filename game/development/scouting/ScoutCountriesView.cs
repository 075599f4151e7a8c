namespace Vantrel.Game;

/// <summary>A table of all countries, with the talent of the players whom the scout finds there and the cost of his stay.</summary>
/// <param name="chosen">Called with the country that the manager presses.</param>
public sealed class ScoutCountriesView(YouthScout scout, Action<YouthScoutCountry> chosen) : PopupView
{
    protected override Node Build()
    {
        var table = new ListTable<YouthScoutCountry>(
            new("#", country => $"{country.IccRank}", 44) { By = country => country.IccRank },
            new("", _ => "", 54) { Picture = Flag },
            new("Country", country => country.Name) { Note = Tell },
            new("Talent", country => $"{country.LeastPotential} – 100%", 140) { Main = true, By = country => country.LeastPotential },
            new("A week", country => Format.Money(country.WeeklyExpenses), 96) { By = country => country.WeeklyExpenses })
        {
            RowHeight = 78,
            Own = IsHis,
            Chosen = country =>
            {
                Leave();
                chosen(country);
            },
        };
        table.Show(scout.YouthScoutCountries);
        return new Sheet("Where should he look?", CloseButton, new Scroll { Grow = 1, Child = table });
    }

    bool IsHis(YouthScoutCountry country) => country.Id == scout.Goal().Id;

    string Tell(YouthScoutCountry country) => IsHis(country) ? scout.CanSendScoutToOtherCountry() ? "Your scout is here" : "Your scout is on his way"
        : country.Unlocked ? "" : country.CanScout;

    static (Node, Action<YouthScoutCountry>) Flag()
    {
        var flag = new Picture("", 48);
        return (flag, country => (flag.Source, flag.Alpha) = ("Sprites/CountryFlags/" + country.GetFlagName(), country.Unlocked ? 1 : .4f));
    }
}
