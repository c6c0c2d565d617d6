using System.Globalization;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Race;

/// <summary>Pays a won race once more when the player has watched an advertisement to its end.</summary>
public sealed class RewardCommand : Component
{
    const string Unit = "Android_Rewarded";

    /// <summary>Emeralds for this scene's game.</summary>
    public required Func<float> Reward { get; init; }

    public void LoadAd()
    {
        Log.Write("Loading Ad: " + Unit);
        Advertisement.Load(Unit, Report);
    }

    /// <summary>The offer stands once, whatever comes of it.</summary>
    public void RewardClick()
    {
        Scene.Find<EndPanel>()?.Withdraw("RewardButton");
        ShowAd();
    }

    void ShowAd()
    {
        Log.Write("Showing Ad: " + Unit);
        Advertisement.Show(Unit, Rolling.Backdrop(() => Theme.Current, true), Prize(), Report);
    }

    Group Prize() => new()
    {
        At = new(0, 200),
        Children =
        {
            new Image("", "emerald") { At = new(0, 130), Size = new(520) },
            new Label("", "+" + Reward().ToString("F2", CultureInfo.InvariantCulture)) { At = new(0, -260), Height = 220, OnGround = true },
        },
    };

    void Report(AdvertisementReport report)
    {
        switch (report.What)
        {
            case AdvertisementEvent.Loaded:
                Log.Write("Ad Loaded: " + report.Unit);
                break;
            case AdvertisementEvent.LoadFailed:
                Log.Write($"Error loading Ad Unit {report.Unit}: {report.Error}");
                break;
            case AdvertisementEvent.ShowFailed:
                Log.Write($"Error showing Ad Unit {report.Unit}: {report.Error}");
                break;
            case AdvertisementEvent.Completed when this.Exists():
                Log.Write("Vexel Ads Rewarded Ad Completed");
                GiveReward();
                LoadAd();
                break;
        }
    }

    void GiveReward()
    {
        Log.Write("GIVE REWARD");
        Player.gemsCount += Reward();
        Scene.Find<EndPanel>()?.Raise(Reward());
    }
}
