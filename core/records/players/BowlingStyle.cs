namespace Vantrel.Core;

/// <summary>The eleven ways to bowl, by the names that players carry.</summary>
public static class BowlingStyle
{
    /// <summary>"Seam", "Spin", or nothing for a name that is none of the eleven.</summary>
    public static string Kind(string style) => Code(style) switch
    {
        "RF" or "LF" or "RFM" or "LFM" or "RM" or "LM" => "Seam",
        "OB" or "LB" or "SLA" => "Spin",
        _ => "",
    };

    public static string Code(string style) => style switch
    {
        "Right-arm fast" => "RF",
        "Left-arm fast" => "LF",
        "Right-arm fast medium" => "RFM",
        "Left-arm fast medium" => "LFM",
        "Right-arm medium" => "RM",
        "Left-arm medium" => "LM",
        "Off break" => "OB",
        "Leg break" or "Leg break googly" => "LB",
        "Slow left-arm orthodox" or "Slow left-arm chinaman" => "SLA",
        _ => "",
    };
}
