using System.Buffers.Binary;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Rondeva.Rooms;

/// <summary>One that this device is in, with the address that it has there.</summary>
sealed unsafe partial record Network(IPAddress Own, uint Mask)
{
    readonly uint bits = Bits(Own) & Mask;

    /// <summary>Reaches all who are there.</summary>
    public IPAddress Broadcast
    {
        get
        {
            Span<byte> all = stackalloc byte[sizeof(uint)];
            BinaryPrimitives.WriteUInt32BigEndian(all, bits | ~Mask);
            return new(all);
        }
    }

    public static uint Bits(IPAddress address)
    {
        Span<byte> bytes = stackalloc byte[16];
        address.TryWriteBytes(bytes, out _);
        return BinaryPrimitives.ReadUInt32BigEndian(bytes);
    }

    /// <summary>Another device there may have it.</summary>
    public bool Has(IPAddress address) => Mask != 0 && Bits(address) is var other && (other & Mask) == bits && other != (bits | ~Mask) && other != Bits(Own);

    /// <summary>None where the system doesn't tell, or a card vanishes at this very moment.</summary>
    public static List<Network> All()
    {
        if (OperatingSystem.IsLinux())
            return OnLinux();
        try
        {
            return
            [
                .. from card in NetworkInterface.GetAllNetworkInterfaces()
                   where card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback
                   from own in card.GetIPProperties().UnicastAddresses
                   where own.Address.AddressFamily == AddressFamily.InterNetwork
                   select new Network(own.Address, Bits(own.IPv4Mask)),
            ];
        }
        catch (Exception fault) when (fault is NetworkInformationException or ArgumentException)
        {
            return [];
        }
    }

    /// <summary>
    /// Any device at home can tell a system of a hundred thousand routes. .NET reads them all along with the networks, and Linux takes half a minute
    /// to list them.
    /// </summary>
    static List<Network> OnLinux()
    {
        var all = new List<Network>();
        if (GetCards(out var first) != 0)
            return all;
        for (var card = first; card is not null; card = card->Next)
            if ((card->Flags & Card.Kind) == Card.Open && card->Own is not null && card->Own->Family == Address.IPv4 && card->Mask is not null)
                all.Add(new(new(card->Own->Bits), (card->Flags & Card.Way) == Card.Home ? BinaryPrimitives.ReverseEndianness(card->Mask->Bits) : uint.MaxValue));
        FreeCards(first);
        return all;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Card
    {
        /// <summary>Up, only within this device, and running.</summary>
        public const uint Kind = 0x1 | 0x8 | 0x40, Open = 0x1 | 0x40;

        /// <summary>For all who are there, and without a way to look for anybody, as in a tunnel: there only the own address is known.</summary>
        public const uint Way = 0x2 | 0x80, Home = 0x2;

        public Card* Next;
        public byte* Name;
        public uint Flags;
        public Address* Own, Mask;
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Address
    {
        public const ushort IPv4 = 2;

        public ushort Family, Port;
        public uint Bits;
    }

    [LibraryImport("libc", EntryPoint = "getifaddrs")]
    private static partial int GetCards(out Card* first);

    [LibraryImport("libc", EntryPoint = "freeifaddrs")]
    private static partial void FreeCards(Card* first);
}
