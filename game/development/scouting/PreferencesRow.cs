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
        var home = data.PreferredCountry;
        bool free = data.CanSelectRegionAndPreferences;
        bool fromHome = free && home.Id > 0 && !abroad;
        string wanted = Format.Facts(
            LabelOf(data.RoleOptions, data.PreferredRole),
            LabelOf(data.BattingStyleOptions, data.PreferredBattingStyle),
            LabelOf(data.BowlingStyleOptions, data.PreferredBowlingStyle)
        );
        summary.Text = !free
            ? "Choose who the scout looks for"
            : Format.Facts(
                wanted == "" ? "Anybody" : wanted,
                fromHome ? home.Regions.FirstOrDefault()?.Name ?? home.Name : ""
            );
        flag.Source = fromHome ? home.GetFlagPath() : "";
        flag.Active = fromHome;
        if (free)
        {
            chevron.Icon = Icon.ChevronRight;
            chevron.Color = Palette.Muted;
        }
        else
        {
            chevron.Icon = Icon.Lock;
            chevron.Color = Palette.Gold;
        }
    }

    /// <summary>The label of an option, or empty for the first one, which means that there is no preference.</summary>
    static string LabelOf(List<LabelledText> options, string value) =>
        options.Skip(1).FirstOrDefault(option => option.Value == value)?.Label ?? "";
}
