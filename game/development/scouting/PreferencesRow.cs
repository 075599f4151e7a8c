namespace Vantrel.Game;

/// <summary>Sums up in one line what kind of player the scout looks for. Pressing it opens the preferences.</summary>
public sealed class PreferencesRow : PressableArea
{
    readonly Picture flag = new("", 40);
    readonly Label summary = new("", TextStyles.Body) { Grow = 1 };
    readonly IconView chevron = new(Icon.ChevronRight, Palette.Muted, 34);

    public PreferencesRow()
    {
        Corner = Space.Corner;
        Add(
            new Panel
            {
                Padding = new Inset(Space.Medium, 0),
                Child = new Row
                {
                    Height = Space.Touch,
                    Gap = Space.Medium,
                    Children = [new IconBadge(Icon.TuneVariant, Palette.Blue, 46), summary, flag, chevron],
                },
            }
        );
    }

    /// <param name="abroad">Whether the scout looks abroad. If so, players come from the country where he is, and the
    /// preferred origin isn't shown.</param>
    public void Show(YouthScoutData data, bool abroad = false)
    {
        if (!data.CanSelectRegionAndPreferences)
        {
            summary.Text = "Choose who the scout looks for";
            flag.Active = false;
            chevron.Icon = Icon.Lock;
            chevron.Color = Palette.Gold;
            return;
        }
        var country = data.PreferredCountry;
        bool showsOrigin = country.Id > 0 && !abroad;
        string regionOrCountry = country.Regions.FirstOrDefault()?.Name ?? country.Name;
        summary.Text = Format.Facts(DescribePlayer(data), showsOrigin ? regionOrCountry : "");
        flag.Source = showsOrigin ? country.GetFlagPath() : "";
        flag.Active = showsOrigin;
        chevron.Icon = Icon.ChevronRight;
        chevron.Color = Palette.Muted;
    }

    /// <summary>The preferred role and playing styles.</summary>
    static string DescribePlayer(YouthScoutData data)
    {
        string preferences = Format.Facts(
            LabelOf(data.RoleOptions, data.PreferredRole),
            LabelOf(data.BattingStyleOptions, data.PreferredBattingStyle),
            LabelOf(data.BowlingStyleOptions, data.PreferredBowlingStyle)
        );
        return preferences == "" ? "Anybody" : preferences;
    }

    /// <summary>The label of an option, or empty for the first one, which means that there is no preference.</summary>
    static string LabelOf(List<LabelledText> options, string value) =>
        options.Skip(1).FirstOrDefault(option => option.Value == value)?.Label ?? "";
}
