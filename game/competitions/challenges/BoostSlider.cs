namespace Vantrel.Game;

/// <summary>Sets how much a custom pitch helps one group of players, in percent.</summary>
public sealed class BoostSlider : Column
{
    readonly ValueSlider slider;

    public BoostSlider(string name)
    {
        Grow = 1;
        Gap = 0;
        var value = new Label($"{name} +0%", TextStyles.SmallName) { Align = .5f };
        slider = new() { Maximum = ClubRules.MaxPitchBoost, Step = 1 };
        slider.Changed += percent => value.Text = $"{name} +{percent:0}%";
        Children = [slider, value];
    }

    public int Value => (int)slider.Value;
}
