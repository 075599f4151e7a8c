namespace Vantrel.Stage;

/// <summary>Something that is on or off. In a <see cref="ToggleGroup"/>, turning one on turns the others off.</summary>
public abstract class Toggle : Pressable
{
    /// <summary>Setting it doesn't call <see cref="Changed"/>, which tells what the manager does.</summary>
    public bool On
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) Group?.TurnOffOthers(this);
            OnChange();
            Invalidate();
        }
    }

    public Action<bool>? Changed { get; set; }

    public ToggleGroup? Group
    {
        get;
        init
        {
            field = value;
            value?.Add(this);
        }
    }

    /// <summary>The look may begin a movement here.</summary>
    protected virtual void OnChange() { }

    public override void Press()
    {
        if (!CanPress || On && Group is { MayBeNone: false }) return;
        On = !On;
        Changed?.Invoke(On);
        Group?.Changed?.Invoke(Group.Chosen);
        base.Press();
    }

    protected internal override bool OnKey(KeyPress key)
    {
        int by = key.Key switch { Key.Left or Key.Up => -1, Key.Right or Key.Down => 1, _ => 0 };
        return by != 0 && Focused && Group?.Step(this, by) == true || base.OnKey(key);
    }
}

/// <summary>Toggles of which one is on.</summary>
public sealed class ToggleGroup
{
    readonly List<Toggle> toggles = [];

    /// <summary>Pressing the one that is on turns it off.</summary>
    public bool MayBeNone { get; init; }

    /// <summary>Gets the number of the one that the manager has turned on, or -1.</summary>
    public Action<int>? Changed { get; set; }

    /// <summary>The number of the one that is on, or -1.</summary>
    public int Chosen
    {
        get => toggles.FindIndex(toggle => toggle.On);
        set
        {
            for (int i = 0; i < toggles.Count; i++) toggles[i].On = i == value;
        }
    }

    internal void Add(Toggle toggle) => toggles.Add(toggle);

    internal void TurnOffOthers(Toggle on)
    {
        foreach (var toggle in toggles)
            if (toggle != on) toggle.On = false;
    }

    /// <summary>The arrow keys turn on the next one that can be.</summary>
    internal bool Step(Toggle from, int by)
    {
        for (int i = toggles.IndexOf(from) + by; i >= 0 && i < toggles.Count; i += by)
        {
            if (toggles[i] is not { Enabled: true, Shown: true } next) continue;
            from.Screen!.Focus.Set(next, byKey: true);
            next.Reveal();
            if (!next.On) next.Press();
            return true;
        }
        return false;
    }
}
