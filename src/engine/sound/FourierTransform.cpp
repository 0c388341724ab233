/*
 * Computes Fourier transforms with libavutil's real transform and builds the others on it. RealFFT
 * copies the scaled input to `from`, lets the library write to `to` and packs the bins back into
 * the caller's span. InverseFFT and ComplexFFT both call it, so its scale and sign apply to them
 * as well.
 */
#include "engine/sound/FourierTransform.h"

#include <fmt/format.h>

extern "C" {
#include <libavutil/mem.h>
#include <libavutil/tx.h>
}

#include <algorithm>
#include <bit>
#include <cmath>
#include <complex>
#include <stdexcept>
#include <vector>

namespace {

// Memory from av_malloc has to be released with av_free. The pointer is null if memory runs out,
// which the constructor checks.
std::unique_ptr<float[], void (*)(void*)> AllocateFloats(size_t size) {
    return {static_cast<float*>(av_malloc(size * sizeof(float))), av_free};
}

void CheckCount(std::span<const float> data, size_t wanted) {
    if (data.size() != wanted)
        throw std::invalid_argument(fmt::format("{} numbers for a transform that takes {}", data.size(), wanted));
}

/// Returns any bin of a real transform. `bins` only holds the first half of them, because the second half mirrors it.
std::complex<float> BinOf(std::span<const float> bins, size_t i) {
    const size_t half = bins.size() / 2;
    if (i == 0 || i == half) return bins[i == 0 ? 0 : 1];
    // With 8 values, bin 5 is the conjugate of bin 3.
    return i < half ? std::complex(bins[2 * i], bins[2 * i + 1]) : std::conj(BinOf(bins, bins.size() - i));
}

} // namespace

FourierTransform::FourierTransform(size_t size)
    : size(size),
      context(nullptr, [](AVTXContext* old) { av_tx_uninit(&old); }),
      from(AllocateFloats(size)),
      to(AllocateFloats(size + 2)) {
    if (size < 4 || !std::has_single_bit(size))
        throw std::invalid_argument(
            fmt::format("a Fourier transform of {} values: the number must be a power of two, and at least 4", size));
    AVTXContext* made = nullptr;
    const float scale = 1; // older versions of the library don't apply other scales to every value
    const int error = av_tx_init(&made, &transform, AV_TX_FLOAT_RDFT, false, int(size), &scale, 0);
    // Takes ownership before the check below, so that a context is also freed when the constructor
    // throws.
    context.reset(made);
    if (error < 0 || !from || !to) throw std::bad_alloc();
}

void FourierTransform::RealFFT(std::span<float> data) const {
    CheckCount(data, size);
    const float scale = 1 / std::sqrt(float(size));
    std::ranges::transform(data, from.get(), [=](float value) { return value * scale; });
    transform(context.get(), to.get(), from.get(), sizeof(float));
    const float* bins = to.get();
    // For real input, the bins 0 and size / 2 have no imaginary part, so the second fits where the
    // imaginary part of the first would be.
    data[0] = bins[0];
    data[1] = bins[size];
    for (size_t i = 2; i < size; i += 2) {
        data[i] = bins[i];
        data[i + 1] = -bins[i + 1]; // the library uses the opposite sign
    }
}

void FourierTransform::InverseFFT(std::span<float> data) const {
    CheckCount(data, size);
    // This turns a Fourier transform into a Hartley transform, which is its own inverse.
    const auto convert = [&] {
        // Copies the bins because the loop writes to both ends of `data` while it still needs
        // them.
        const std::vector<float> bins(data.begin(), data.end());
        data[size / 2] = bins[1];
        for (size_t i = 1; i < size / 2; ++i) {
            data[i] = bins[2 * i] + bins[2 * i + 1];
            data[size - i] = bins[2 * i] - bins[2 * i + 1];
        }
    };
    convert();
    // Together with the conversion after it, this is a whole Hartley transform, which brings back
    // the values.
    RealFFT(data);
    convert();
}

void FourierTransform::ComplexFFT(std::span<float> data) const {
    CheckCount(data, 2 * size);
    std::vector<float> real(data.size() / 2), imaginary(real.size());
    for (size_t i = 0; i < real.size(); ++i) {
        real[i] = data[2 * i];
        imaginary[i] = data[2 * i + 1];
    }
    RealFFT(real);
    RealFFT(imaginary);
    for (size_t i = 0; i < size; ++i) {
        // The transform is linear, so that of a + ib is that of a plus i times that of b.
        const auto bin = BinOf(real, i) + std::complex<float>(0, 1) * BinOf(imaginary, i);
        data[2 * i] = bin.real();
        data[2 * i + 1] = bin.imag();
    }
}
