/*
 * Compares FourierTransform with a direct sum over all samples, then checks that the inverse
 * restores the input and that the complex transform agrees with the real one. The transforms work
 * in place, so the order matters: `samples` must stay untouched until the inverse has been
 * compared with it.
 */
#include "engine/sound/FourierTransform.h"

#include <gtest/gtest.h>

#include <complex>
#include <numbers>
#include <random>

TEST(FourierTransform, MatchesTheSlowFormula) {
    constexpr size_t size = 64;
    std::mt19937 chance(1);
    std::vector<float> samples(size);
    for (float& sample : samples) sample = float(chance() % 2001) / 1000 - 1;
    auto found = samples;
    FourierTransform(size).RealFFT(found);
    // For real input, the first and the middle bin have no imaginary part, so their real parts
    // share the first two floats.
    const std::complex<float> ends(found[0], found[1]);
    for (size_t bin = 0; bin <= size / 2; ++bin) {
        std::complex<double> expected;
        for (size_t i = 0; i < size; ++i)
            expected +=
                std::polar(double(samples[i]), 2 * std::numbers::pi * double(bin * i) / size) / std::sqrt(double(size));
        const bool isEnd = bin == 0 || bin == size / 2;
        const std::complex<float> value = bin == 0 ? ends.real()
                                          : isEnd  ? ends.imag()
                                                   : std::complex(found[2 * bin], found[2 * bin + 1]);
        EXPECT_NEAR(0, std::abs(std::complex<double>(value) - expected), 1e-5) << bin;
    }
    // Both directions divide by the root of the size, here 8, so no further scaling is needed.
    FourierTransform(size).InverseFFT(found);
    for (size_t i = 0; i < size; ++i) EXPECT_NEAR(samples[i], found[i], 1e-5) << i;

    std::vector<float> turned; // turning the input by 90° turns the result by 90°, too
    for (const float sample : samples) turned.insert(turned.end(), {0, sample});
    FourierTransform(size).ComplexFFT(turned);
    FourierTransform(size).RealFFT(samples);
    // Multiplying a + bi by i gives -b + ai. The mirrored bin, such as 63 for bin 1, holds the
    // conjugate a - bi and becomes b + ai, hence the sign.
    for (size_t bin = 1; bin < size / 2; ++bin)
        for (const auto [place, sign] : {std::pair(bin, 1), {size - bin, -1}}) {
            EXPECT_NEAR(-float(sign) * samples[2 * bin + 1], turned[2 * place], 1e-5) << place;
            EXPECT_NEAR(samples[2 * bin], turned[2 * place + 1], 1e-5) << place;
        }
    EXPECT_THROW(FourierTransform(1000), std::invalid_argument);
    std::vector<float> tooShort(size / 2);
    EXPECT_THROW(FourierTransform(size).InverseFFT(tooShort), std::invalid_argument);
}
